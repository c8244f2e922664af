import { type Address, parseAbi } from 'viem';

/** The backend keeps addresses in lower case, so that they can be compared and used as keys. */
export const lower = (address: string) => address.toLowerCase() as Address;

export const permit2 = '0x000000000022d473030f116ddee9f6b43ac78ba3';
export const multicall = '0xca11bde05977b3631167028862be2a173976ca11';
export const exchange = '0x00000000000000000000000000000000000e8c4a';
export const gasPriceOracle = '0x420000000000000000000000000000000000000f';
/** The account from which the backend itself sends. */
export const operator = '0x0000000000000000000000000000000000005eed';

/** Recipients that make a scan warn, and a contract whose every call reverts. */
export const suspiciousAddress = '0xca07100000000000000000000000000000000001';
export const maliciousAddress = '0xbad0000000000000000000000000000000000002';
export const failingContract = '0xfa11000000000000000000000000000000000003';

export const revertingCode = '0x5f5ffd';

export const exchangeAbi = parseAbi([
  'function swap(address sold, uint256 amount, uint256 buyChainId, address bought, uint256 proceeds, uint256 nonce, uint256 deadline) payable',
  'function deliver(address to, address token, uint256 amount)',
  'event Swapped(address indexed taker, address sold, uint256 amount, uint256 buyChainId, address bought, uint256 proceeds)',
  'event Delivered(address indexed to, address token, uint256 amount)',
]);

export const collectibleAbi = parseAbi([
  'function mint(address to, uint256 count)',
  'event Transfer(address indexed from, address indexed to, uint256 indexed tokenId)',
]);
