import type { Chain as ChainDefinition } from 'viem';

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

type Chain = {
  /** The backend's name for the chain. */
  key: string;
  /** Only EVM chains have an id. */
  id?: number;
  name: string;
  logo: ChainLogo;
  /** The origin of its block explorer. */
  explorer?: string;
};

/** Every chain the app knows. Importing these from the client library would add 1 MB to the bundle. */
const chains: readonly Chain[] = [
  { key: 'ethereum', id: 1, name: 'Ethereum', logo: 'ethereum', explorer: 'https://etherscan.io' },
  {
    key: 'optimism',
    id: 10,
    name: 'Optimism',
    logo: 'optimism',
    explorer: 'https://optimistic.etherscan.io',
  },
  { key: 'gnosis', id: 100, name: 'Gnosis', logo: 'gnosis', explorer: 'https://gnosisscan.io' },
  { key: 'polygon', id: 137, name: 'Polygon', logo: 'polygon', explorer: 'https://polygonscan.com' },
  { key: 'abstract', id: 2741, name: 'Abstract', logo: 'abstract', explorer: 'https://abscan.org' },
  { key: 'base', id: 8453, name: 'Base', logo: 'base', explorer: 'https://basescan.org' },
  { key: 'arbitrum', id: 42161, name: 'Arbitrum', logo: 'arbitrum', explorer: 'https://arbiscan.io' },
  { key: 'zora', id: 7777777, name: 'Zora', logo: 'zora', explorer: 'https://explorer.zora.energy' },
  { key: 'degen', id: 666666666, name: 'Degen', logo: 'degen', explorer: 'https://explorer.degen.tips' },
  { key: 'solana', name: 'Solana', logo: 'solana' },

  {
    key: 'sepolia',
    id: 11155111,
    name: 'Sepolia',
    logo: 'ethereum',
    explorer: 'https://sepolia.etherscan.io',
  },
  {
    key: 'optimism-sepolia',
    id: 11155420,
    name: 'Optimism Sepolia',
    logo: 'optimism',
    explorer: 'https://optimism-sepolia.blockscout.com',
  },
  {
    key: 'base-sepolia',
    id: 84532,
    name: 'Base Sepolia',
    logo: 'base',
    explorer: 'https://sepolia.basescan.org',
  },
  {
    key: 'arbitrum-sepolia',
    id: 421614,
    name: 'Arbitrum Sepolia',
    logo: 'arbitrum',
    explorer: 'https://sepolia.arbiscan.io',
  },
];

export const findChainByKey = (key: string) => chains.find(chain => chain.key === key);

export const apiChainDisplayName = (key: string) => findChainByKey(key)?.name ?? key;

/** The id is a number or its decimal text. */
export const findChainById = (chainId: number | string) =>
  chains.find(({ id }) => id !== undefined && String(id) === String(chainId));

export const getTransactionExplorerUrl = ({ hash, chainId }: { hash: string; chainId: number | string }) => {
  const explorer = findChainById(chainId)?.explorer;
  // The hash can come from a mini app, which must not get to choose the page.
  return explorer && `${explorer}/tx/${encodeURIComponent(hash)}`;
};

const ether = { name: 'Ether', symbol: 'ETH', decimals: 18 };
const coin = (name: string, symbol: string) => ({ name, symbol, decimals: 18 });

/** Prices the layer-1 part of a fee; every OP-stack chain has it at this address. */
const opStack = { gasPriceOracle: { address: '0x420000000000000000000000000000000000000F' } } as const;

const define = (
  id: number,
  publicRpcUrl: string,
  details: Partial<Pick<ChainDefinition, 'nativeCurrency' | 'contracts' | 'testnet'>> = {},
): ChainDefinition => {
  const { name = String(id), explorer } = findChainById(id) ?? {};
  return {
    id,
    name,
    nativeCurrency: ether,
    rpcUrls: { default: { http: [publicRpcUrl] } },
    blockExplorers: explorer ? { default: { name, url: explorer } } : undefined,
    ...details,
  };
};

export const mainnet = define(1, 'https://ethereum.reth.rs/rpc');
export const base = define(8453, 'https://mainnet.base.org', { contracts: opStack });

const definitions = [
  mainnet,
  define(10, 'https://mainnet.optimism.io', { contracts: opStack }),
  define(137, 'https://polygon.drpc.org', { nativeCurrency: coin('POL', 'POL') }),
  base,
  define(42161, 'https://arb1.arbitrum.io/rpc'),
  define(7777777, 'https://rpc.zora.energy', { contracts: opStack }),
  define(666666666, 'https://rpc.degen.tips', { nativeCurrency: coin('Degen', 'DEGEN') }),
  define(100, 'https://rpc.gnosischain.com', { nativeCurrency: coin('xDAI', 'XDAI') }),
  define(2741, 'https://api.mainnet.abs.xyz'),
  define(11155111, 'https://11155111.rpc.thirdweb.com', { testnet: true }),
  define(11155420, 'https://sepolia.optimism.io', { contracts: opStack, testnet: true }),
  define(84532, 'https://sepolia.base.org', { contracts: opStack, testnet: true }),
  define(421614, 'https://sepolia-rollup.arbitrum.io/rpc', { testnet: true }),
];

/** The chains that the embedded wallet can use; test chains only in development. */
export const WALLET_CHAINS = definitions.filter(
  ({ testnet }) => !testnet || process.env.NODE_ENV !== 'production',
);

const defineOutside = (
  id: number,
  name: string,
  rpcUrl: string,
  explorer: string,
  nativeCurrency = ether,
  contracts?: ChainDefinition['contracts'],
) => ({
  ...define(id, rpcUrl, { nativeCurrency, contracts }),
  name,
  blockExplorers: { default: { name, url: explorer } },
});

/** The chains that only outside wallet apps can use. */
const outsideDefinitions: ChainDefinition[] = [
  defineOutside(
    56,
    'BNB Smart Chain',
    'https://56.rpc.thirdweb.com',
    'https://bscscan.com',
    coin('BNB', 'BNB'),
  ),
  defineOutside(250, 'Fantom', 'https://250.rpc.thirdweb.com', 'https://ftmscan.com', coin('Fantom', 'FTM')),
  defineOutside(
    1625,
    'Gravity Alpha',
    'https://rpc.gravity.xyz',
    'https://explorer.gravity.xyz',
    coin('G', 'G'),
  ),
  defineOutside(1996, 'Sanko', 'https://mainnet.sanko.xyz', 'https://explorer.sanko.xyz', coin('DMT', 'DMT')),
  defineOutside(
    7000,
    'ZetaChain',
    'https://zetachain-evm.blockpi.network/v1/rpc/public',
    'https://zetascan.com',
    coin('Zeta', 'ZETA'),
  ),
  defineOutside(
    33139,
    'ApeChain',
    'https://rpc.apechain.com/http',
    'https://apescan.io',
    coin('ApeCoin', 'APE'),
  ),
  defineOutside(
    43114,
    'Avalanche C-Chain',
    'https://api.avax.network/ext/bc/C/rpc',
    'https://snowtrace.io',
    coin('Avalanche', 'AVAX'),
  ),
  defineOutside(
    57073,
    'Ink',
    'https://rpc-gel.inkonchain.com',
    'https://explorer.inkonchain.com',
    ether,
    opStack,
  ),
  defineOutside(
    80094,
    'Berachain',
    'https://rpc.berachain.com',
    'https://berascan.com',
    coin('BERA Token', 'BERA'),
  ),
  defineOutside(81457, 'Blast', 'https://rpc.blast.io', 'https://blastscan.io', ether, opStack),
];

/** The client library's definition of a chain. */
export const findChainDefinition = (chainId: number) =>
  [...definitions, ...outsideDefinitions].find(({ id }) => id === chainId);

const unsupported = (chain: number | string): never => {
  throw new Error(`Unsupported chain: ${chain}`);
};

export const getChainDefinition = (chainId: number) => findChainDefinition(chainId) ?? unsupported(chainId);

const apiChainToChainId = (key: string) => findChainByKey(key)?.id ?? unsupported(key);

/** The definition for one of the backend's chain keys; throws unless it is a known EVM chain. */
export const apiChainToEvmChain = (key: string) => getChainDefinition(apiChainToChainId(key));

export const isOpStack = (chainId: number) => !!findChainDefinition(chainId)?.contracts?.gasPriceOracle;
