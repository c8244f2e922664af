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

/** The id is a number or its decimal text. */
export const findChainById = (chainId: number | string) =>
  chains.find(({ id }) => id !== undefined && String(id) === String(chainId));

export const getTransactionExplorerUrl = ({ hash, chainId }: { hash: string; chainId: number | string }) => {
  const explorer = findChainById(chainId)?.explorer;
  // The hash can come from a mini app, which must not get to choose the page.
  return explorer && `${explorer}/tx/${encodeURIComponent(hash)}`;
};
