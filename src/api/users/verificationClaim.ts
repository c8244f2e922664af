type Hex = `0x${string}`;

/** The same wherever the network verifies such claims. Read here because the local backend shares this module. */
const salt = (process.env.EXPO_PUBLIC_VERIFICATION_SALT ||
  '0x56e00523d33574f32e6a9ef39b48a074c3657a319349be2864e871a77bf9fff4') as Hex;

export const verificationDomain = {
  name: 'Vellomire Verify Ethereum Address',
  version: '2.0.0',
  salt,
} as const;

export type VerificationClaim = { zun: number; address: Hex; blockHash: Hex; network: number };

export type SignedVerificationClaim = {
  chainId: number;
  verificationType: number;
  signature: Hex;
  claim: VerificationClaim & { protocol: number };
};

/** The typed data that an Ethereum address signs to prove that it belongs to a user. */
export const verificationClaimTypedData = ({ zun, address, blockHash, network }: VerificationClaim) =>
  ({
    domain: verificationDomain,
    types: {
      VerificationClaim: [
        { name: 'zun', type: 'uint256' },
        { name: 'address', type: 'address' },
        { name: 'blockHash', type: 'bytes32' },
        { name: 'network', type: 'uint8' },
      ],
    },
    primaryType: 'VerificationClaim',
    message: { zun: BigInt(zun), address, blockHash, network },
  }) as const;

type ClaimSigner = {
  signTypedData: (typedData: ReturnType<typeof verificationClaimTypedData>) => Promise<Hex>;
};

export const signVerificationClaim = async (
  { zun, address, blockHash }: Omit<VerificationClaim, 'network'>,
  signer: ClaimSigner,
): Promise<SignedVerificationClaim> => {
  const claim = { zun, address: address.toLowerCase() as Hex, blockHash, network: 1, protocol: 0 };
  const signature = await signer.signTypedData(verificationClaimTypedData(claim));
  return { chainId: 0, verificationType: 0, signature, claim };
};
