import { advancedSignerAccounts } from '@/settings';

export type AdvancedSignerProduct = { productId: string; productName?: string };

const tierCount = 15;

export const canAccessAdvancedSignerProducts = ({ zun }: { zun: number }) => advancedSignerAccounts.has(zun);

/** Names the store's products by tier, in the order of their ids. Undefined when there is nothing to offer. */
export const getAdvancedSignerProducts = ({
  zun,
  skus,
}: {
  zun: number;
  skus: readonly string[];
}): AdvancedSignerProduct[] | undefined => {
  if (!canAccessAdvancedSignerProducts({ zun }) || !skus.length) return undefined;
  const names = new Map(
    [...skus].sort().map((id, index) => [id, index < tierCount ? `Tier ${index + 1} Signer` : undefined]),
  );
  return [...names].map(([productId, productName]) => ({ productId, productName }));
};
