/*
 * Shows the quib being replied to above the composer's text, or a notice in its place when it is
 * deleted or can't be found. The quib comes from `useParentQuib`, and what it reports decides
 * which of the states is drawn.
 */
import { StyleSheet, View } from 'react-native';
import { LoadFailureIndicator } from '@/components/feed/LoadFailureIndicator';
import { createQuibAvatarDiameter } from '@/components/images/imageAddresses';
import { RowBoundary } from '@/components/lists/RowBoundary';
import { Quib } from '@/components/quibs/Quib';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { useParentQuib } from '../useParentQuib';

const Notice = ({ text }: { text: string }) => {
  const { atoms } = useTheme();
  return (
    <View style={[styles.notice, atoms.border, atoms.roundedLg]}>
      <Text2 color="muted">{text}</Text2>
    </View>
  );
};

/**
 * The order of the checks matters. Deletion comes first, so a quib that is still held is not shown
 * once it is known to be deleted. A held quib then wins over a failed request, because failure is
 * looked at only when there is no quib. With neither a quib nor a failure, nothing is drawn while
 * loading.
 */
export const ComposerParentQuib = ({ parentQuibHash }: { parentQuibHash: string }) => {
  const { parentQuib, isDeleted, isLoaded, hasFailed, refetch } = useParentQuib(parentQuibHash);
  if (isDeleted) return <Notice text="This quib has been deleted" />;
  if (!parentQuib && isLoaded) return <Notice text="Failed to find quib" />;
  if (!parentQuib) return hasFailed ? <LoadFailureIndicator retry={refetch} /> : null;
  return (
    <RowBoundary rowKey={parentQuibHash}>
      {/* A tap would open the quib and close the composer. */}
      <View style={styles.inert}>
        <Quib
          quib={parentQuib}
          threadPosition="create_quib_inline_replying_to"
          avatarDiameter={createQuibAvatarDiameter}
          truncateQuibText={false}
          hideActions
          omitMenuActions
        />
      </View>
    </RowBoundary>
  );
};

/**
 * With `box-only` the wrapper itself receives touches but its children don't, so links, images and
 * the author inside the quib don't respond either.
 */
const styles = StyleSheet.create({
  notice: { marginHorizontal: sizes.s3, marginTop: sizes.s2, padding: sizes.s3 },
  inert: { pointerEvents: 'box-only' },
});
