import type { ComponentProps } from 'react';
import { fontFor } from '@/components/theme/fonts';
import { Label } from '@/platform/Label';

/** A count, an age or another short word of the app's own, for list rows. Its style gives the size and colour. */
export const RowText = ({ style, ...props }: ComponentProps<typeof Label>) => (
  <Label {...props} style={[style, fontFor(style)]} />
);
