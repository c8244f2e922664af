/*
 * Shows an amount as one large, centered text whose size depends on its length.
 */
import { Text2 } from '@/components/text/Text2';

/**
 * The prefix and unit count too: '1,234.5 ETH' has 11 characters and gets 3xl.
 */
const sizeFor = ({ length }: string) => {
  if (length <= 9) return '5xl';
  return length <= 15 ? '3xl' : 'xl';
};

/** Shrinks, then wraps: an amount of money is never cut off. */
export const LargeAmount = ({
  prefix = '',
  amount,
  unit,
}: {
  prefix?: string;
  amount: string;
  unit?: string;
}) => {
  const suffix = unit ? ` ${unit}` : '';
  const font = { size: sizeFor(prefix + amount + suffix), weight: 'semibold' } as const;
  return (
    <Text2 {...font} align="center">
      <Text2 {...font} color={amount === '0' ? 'faint' : 'default'}>
        {prefix + amount}
      </Text2>
      {suffix}
    </Text2>
  );
};
