import { secp256k1 } from '@noble/curves/secp256k1';
import { HDKey, privateKeyToAccount } from 'viem/accounts';

// The first signature builds a table. The default size only pays off after a hundred more, and freezes a cheap phone
// for a second.
secp256k1.ProjectivePoint.BASE._setWindowSize(4);

export { HDKey, privateKeyToAccount };
