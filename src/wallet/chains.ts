/*
 * Holds the app's table of chains and turns it into viem chain definitions that are looked up by
 * backend key or by id. Both tables pass through `define` once, while the module loads, so they
 * have to stand above the constants built from them. The embedded wallet's list is drawn from
 * `chains` alone, whereas a definition is searched for in both tables. The `find` functions answer
 * undefined for an unknown chain; `getChainDefinition` and `apiChainToEvmChain` throw instead.
 */
import type { Chain as ChainDefinition } from 'viem';

/**
 * Test chains share the logo of their main chain, so Sepolia uses 'ethereum'. The chains in
 * `outsideChains` have no logo.
 */
export type ChainLogo =
  | 'abstract'
  | 'arbitrum'
  | 'base'
  | 'degen'
  | 'ethereum'
  | 'gnosis'
  | 'optimism'
  | 'polygon'
  | 'solana'
  | 'zora';

/**
 * What `define` needs for a viem definition. An omitted currency becomes Ether there, while
 * omitted contracts and testnet stay undefined.
 */
type EvmChain = {
  id: number;
  name: string;
  /** The origin of its block explorer. */
  explorer: string;
  /**
   * The only endpoint that goes into the definition, so there is no second URL in it to fall back
   * on.
   */
  rpcUrl: string;
  /** Ether unless stated. */
  nativeCurrency?: ChainDefinition['nativeCurrency'];
  /**
   * `isOpStack` depends on this: a chain counts as OP stack exactly when a `gasPriceOracle` is
   * listed here.
   */
  contracts?: ChainDefinition['contracts'];
  /**
   * Keeps the chain out of `WALLET_CHAINS` in production, though look-ups by key or id still find
   * it there.
   */
  testnet?: true;
};

/** The key is the backend's name for the chain. Only EVM chains have an id. */
type Chain = { key: string; logo: ChainLogo } & (
  | EvmChain
  | { id?: undefined; name: string; explorer?: undefined }
);

/**
 * Fixes 18 decimals, so one whole coin is 10^18 of its smallest unit. A currency with other
 * decimals has to be written out instead.
 */
const coin = (name: string, symbol: string) => ({ name, symbol, decimals: 18 });

/** Prices the layer-1 part of a fee; every OP-stack chain has it at this address. */
const opStack = { gasPriceOracle: { address: '0x420000000000000000000000000000000000000F' } } as const;

/** Every chain the app knows. Importing these from the client library would add 1 MB to the bundle. */
const chains: readonly Chain[] = [
  {
    key: 'ethereum',
    id: 1,
    name: 'Ethereum',
    logo: 'ethereum',
    explorer: 'https://etherscan.io',
    rpcUrl: 'https://ethereum.reth.rs/rpc',
  },
  {
    key: 'optimism',
    id: 10,
    name: 'Optimism',
    logo: 'optimism',
    explorer: 'https://optimistic.etherscan.io',
    rpcUrl: 'https://mainnet.optimism.io',
    contracts: opStack,
  },
  {
    key: 'polygon',
    id: 137,
    name: 'Polygon',
    logo: 'polygon',
    explorer: 'https://polygonscan.com',
    rpcUrl: 'https://polygon.drpc.org',
    nativeCurrency: coin('POL', 'POL'),
  },
  {
    key: 'base',
    id: 8453,
    name: 'Base',
    logo: 'base',
    explorer: 'https://basescan.org',
    rpcUrl: 'https://mainnet.base.org',
    contracts: opStack,
  },
  {
    key: 'arbitrum',
    id: 42161,
    name: 'Arbitrum',
    logo: 'arbitrum',
    explorer: 'https://arbiscan.io',
    rpcUrl: 'https://arb1.arbitrum.io/rpc',
  },
  {
    key: 'zora',
    id: 7777777,
    name: 'Zora',
    logo: 'zora',
    explorer: 'https://explorer.zora.energy',
    rpcUrl: 'https://rpc.zora.energy',
    contracts: opStack,
  },
  {
    key: 'degen',
    id: 666666666,
    name: 'Degen',
    logo: 'degen',
    explorer: 'https://explorer.degen.tips',
    rpcUrl: 'https://rpc.degen.tips',
    nativeCurrency: coin('Degen', 'DEGEN'),
  },
  {
    key: 'gnosis',
    id: 100,
    name: 'Gnosis',
    logo: 'gnosis',
    explorer: 'https://gnosisscan.io',
    rpcUrl: 'https://rpc.gnosischain.com',
    nativeCurrency: coin('xDAI', 'XDAI'),
  },
  {
    key: 'abstract',
    id: 2741,
    name: 'Abstract',
    logo: 'abstract',
    explorer: 'https://abscan.org',
    rpcUrl: 'https://api.mainnet.abs.xyz',
  },
  {
    key: 'sepolia',
    id: 11155111,
    name: 'Sepolia',
    logo: 'ethereum',
    explorer: 'https://sepolia.etherscan.io',
    rpcUrl: 'https://11155111.rpc.thirdweb.com',
    testnet: true,
  },
  {
    key: 'optimism-sepolia',
    id: 11155420,
    name: 'Optimism Sepolia',
    logo: 'optimism',
    explorer: 'https://optimism-sepolia.blockscout.com',
    rpcUrl: 'https://sepolia.optimism.io',
    contracts: opStack,
    testnet: true,
  },
  {
    key: 'base-sepolia',
    id: 84532,
    name: 'Base Sepolia',
    logo: 'base',
    explorer: 'https://sepolia.basescan.org',
    rpcUrl: 'https://sepolia.base.org',
    contracts: opStack,
    testnet: true,
  },
  {
    key: 'arbitrum-sepolia',
    id: 421614,
    name: 'Arbitrum Sepolia',
    logo: 'arbitrum',
    explorer: 'https://sepolia.arbiscan.io',
    rpcUrl: 'https://sepolia-rollup.arbitrum.io/rpc',
    testnet: true,
  },
  { key: 'solana', name: 'Solana', logo: 'solana' },
];

/** The chains that only outside wallet apps can use. */
const outsideChains: readonly EvmChain[] = [
  {
    id: 56,
    name: 'BNB Smart Chain',
    explorer: 'https://bscscan.com',
    rpcUrl: 'https://56.rpc.thirdweb.com',
    nativeCurrency: coin('BNB', 'BNB'),
  },
  {
    id: 250,
    name: 'Fantom',
    explorer: 'https://ftmscan.com',
    rpcUrl: 'https://250.rpc.thirdweb.com',
    nativeCurrency: coin('Fantom', 'FTM'),
  },
  {
    id: 1625,
    name: 'Gravity Alpha',
    explorer: 'https://explorer.gravity.xyz',
    rpcUrl: 'https://rpc.gravity.xyz',
    nativeCurrency: coin('G', 'G'),
  },
  {
    id: 1996,
    name: 'Sanko',
    explorer: 'https://explorer.sanko.xyz',
    rpcUrl: 'https://mainnet.sanko.xyz',
    nativeCurrency: coin('DMT', 'DMT'),
  },
  {
    id: 7000,
    name: 'ZetaChain',
    explorer: 'https://zetascan.com',
    rpcUrl: 'https://zetachain-evm.blockpi.network/v1/rpc/public',
    nativeCurrency: coin('Zeta', 'ZETA'),
  },
  {
    id: 33139,
    name: 'ApeChain',
    explorer: 'https://apescan.io',
    rpcUrl: 'https://rpc.apechain.com/http',
    nativeCurrency: coin('ApeCoin', 'APE'),
  },
  {
    id: 43114,
    name: 'Avalanche C-Chain',
    explorer: 'https://snowtrace.io',
    rpcUrl: 'https://api.avax.network/ext/bc/C/rpc',
    nativeCurrency: coin('Avalanche', 'AVAX'),
  },
  {
    id: 57073,
    name: 'Ink',
    explorer: 'https://explorer.inkonchain.com',
    rpcUrl: 'https://rpc-gel.inkonchain.com',
    contracts: opStack,
  },
  {
    id: 80094,
    name: 'Berachain',
    explorer: 'https://berascan.com',
    rpcUrl: 'https://rpc.berachain.com',
    nativeCurrency: coin('BERA Token', 'BERA'),
  },
  {
    id: 81457,
    name: 'Blast',
    explorer: 'https://blastscan.io',
    rpcUrl: 'https://rpc.blast.io',
    contracts: opStack,
  },
];

/**
 * The match is exact. Chains in `outsideChains` have no key, so they can't be found this way.
 */
export const findChainByKey = (key: string) => chains.find(chain => chain.key === key);

/**
 * An unknown key is shown as it is, so there is always some text: "base" gives "Base", while "foo"
 * stays "foo".
 */
export const apiChainDisplayName = (key: string) => findChainByKey(key)?.name ?? key;

/** The id is a number or its decimal text. */
export const findChainById = (chainId: number | string) =>
  chains.find(({ id }) => id !== undefined && String(id) === String(chainId));

/**
 * Searches `chains` only, so chain 56 gets no link although it has an explorer in the other table.
 * The text "undefined" finds nothing either, because Solana's missing id is ruled out before ids
 * are compared as text.
 */
export const getTransactionExplorerUrl = ({ hash, chainId }: { hash: string; chainId: number | string }) => {
  const explorer = findChainById(chainId)?.explorer;
  // The hash can come from a mini app, which must not get to choose the page.
  return explorer && `${explorer}/tx/${encodeURIComponent(hash)}`;
};

/**
 * The currency default applies when the field is undefined, which is how most entries get Ether
 * without naming it. The explorer is labelled with the chain's own name.
 */
const define = ({
  id,
  name,
  explorer,
  rpcUrl,
  nativeCurrency = coin('Ether', 'ETH'),
  contracts,
  testnet,
}: EvmChain): ChainDefinition => ({
  id,
  name,
  nativeCurrency,
  rpcUrls: { default: { http: [rpcUrl] } },
  blockExplorers: { default: { name, url: explorer } },
  contracts,
  testnet,
});

/**
 * The filter drops Solana, which has no id, and so leaves only entries that have the fields
 * `define` reads.
 */
const definitions = chains.filter(chain => chain.id !== undefined).map(define);
/**
 * Kept apart from `definitions` so that these chains stay out of `WALLET_CHAINS` and are still
 * found by `findChainDefinition`.
 */
const outsideDefinitions = outsideChains.map(define);

/** The chains that the embedded wallet can use; test chains only in development. */
export const WALLET_CHAINS = definitions.filter(
  ({ testnet }) => !testnet || process.env.NODE_ENV !== 'production',
);

/** The client library's definition of a chain. */
export const findChainDefinition = (chainId: number) =>
  [...definitions, ...outsideDefinitions].find(({ id }) => id === chainId);

/**
 * A function because `throw` is a statement and can't follow `??`. Its `never` type removes
 * undefined from the result of the callers.
 */
const unsupported = (chain: number | string): never => {
  throw new Error(`Unsupported chain: ${chain}`);
};

/**
 * For callers that can't go on without a chain. Test chains are found in production too, since
 * this doesn't look at `WALLET_CHAINS`.
 */
export const getChainDefinition = (chainId: number) => findChainDefinition(chainId) ?? unsupported(chainId);

/**
 * Resolved while the module loads: without the entries for 1 and 8453 in the table, importing this
 * module would throw.
 */
export const mainnet = getChainDefinition(1);
export const base = getChainDefinition(8453);

/**
 * A known key isn't enough: "solana" is found but has no id, so it throws just as an unknown key
 * does.
 */
const apiChainToChainId = (key: string) => findChainByKey(key)?.id ?? unsupported(key);

/** The definition for one of the backend's chain keys; throws unless it is a known EVM chain. */
export const apiChainToEvmChain = (key: string) => getChainDefinition(apiChainToChainId(key));

/**
 * False for an unknown id too. 8453 gives true through `opStack`, and 42161 gives false because
 * Arbitrum lists no contracts.
 */
export const isOpStack = (chainId: number) => !!findChainDefinition(chainId)?.contracts?.gasPriceOracle;
