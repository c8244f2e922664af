import { CopyIcon } from '@/components/glyphs/CopyIcon';
import { type GlyphProps, Octicons } from '@/components/glyphs/glyphSets';
import { IconButton, type IconButtonProps } from './IconButton';
import { useCopyText } from './useCopyText';

const CheckIcon = (props: GlyphProps) => <Octicons name="check" {...props} />;

export const CopyIconButton = ({
  text,
  accessibilityLabel = 'Copy',
  ...props
}: Pick<IconButtonProps, 'size' | 'variant'> & { text: string; accessibilityLabel?: string }) => {
  const { copy, copied } = useCopyText({ text });
  return (
    <IconButton
      {...props}
      haptics
      accessibilityLabel={copied ? 'Copied' : accessibilityLabel}
      Icon={copied ? CheckIcon : CopyIcon}
      onPress={copy}
    />
  );
};
