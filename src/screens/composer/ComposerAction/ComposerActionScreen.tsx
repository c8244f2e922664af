import { Suspense } from 'react';
import {
  ComposerActionContent,
  ComposerActionHeader,
} from '@/components/composerActions/ComposerActionContent';
import { buildScreen, type ScreenProps } from '@/components/screen/buildScreen';
import { FullScreenLoadingIndicator } from '@/components/states/FullScreenLoadingIndicator';
import { usePop, useUnmediatedNavigation } from '@/routing/useNavigationMethods';

const ComposerActionScreenContent = ({ route }: ScreenProps<'ComposerAction'>) => {
  const cancel = usePop();
  const { pop } = useUnmediatedNavigation();
  const loading = (
    <>
      <ComposerActionHeader url={route.params?.url} onCancelPress={() => cancel()} />
      <FullScreenLoadingIndicator debugName="ComposerActionScreen" />
    </>
  );
  return (
    <Suspense fallback={loading}>
      {/* Opened from a link, the page would otherwise keep running under the new composer. */}
      <ComposerActionContent {...route.params} onCancelPress={() => cancel()} onCreateQuib={() => pop()} />
    </Suspense>
  );
};

export const ComposerActionScreen = buildScreen(
  { name: 'ComposerAction', insetTop: true, insetBottom: true },
  ComposerActionScreenContent,
);
