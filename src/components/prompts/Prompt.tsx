import { type ReactNode, use, useEffect, useState } from 'react';
import type { WithTimingConfig } from 'react-native-reanimated';
import { AboveModalScreens } from '@/components/sheets/AboveModalScreens';
import { Sheet } from '@/components/sheets/Sheet';
import { monitoring } from '@/platform/monitoring';
import { PromptGuardContext } from './promptGuard';
import type { PromptTest } from './promptSession';
import { usePromptSession } from './usePromptSession';

export type PromptProps = {
  children: ReactNode;
  /** Whether to present the prompt, given its stored record. */
  shouldPresent: PromptTest;
  /** The key of the stored record, and of the prompt as a global prompt. */
  storageKey: string;
  /** A percentage such as "60%", or points. */
  height?: number | string;
  snapPoints?: (number | string)[];
  /** Without `snapPoints`: size the sheet to its content. */
  enableDynamicSizing?: boolean;
  /** Touches beside the sheet reach the screen; otherwise a backdrop catches them. */
  enableTouchThrough?: boolean;
  withExtraShadow?: boolean;
  onBackdropPress?: () => void;
  /** Called when the sheet has closed, by any means. */
  onCloseCallback?: () => void;
  animationConfigs?: WithTimingConfig;
  /** For a prompt that may open over any screen, such as from a link: shows it above modal screens, too. */
  displayedInModalPresentationScreen?: boolean;
};

/** Undefined means the sheet is sized to its content. */
export const snapPointsOf = ({
  height,
  snapPoints,
  enableDynamicSizing = false,
}: Pick<PromptProps, 'height' | 'snapPoints' | 'enableDynamicSizing'>) => {
  if (snapPoints) return snapPoints;
  return enableDynamicSizing || height === undefined ? undefined : [height];
};

/**
 * A sheet that presents itself when its stored record and `shouldPresent` allow it, one at a time per screen.
 */
export const Prompt = ({
  children,
  shouldPresent,
  storageKey,
  height,
  snapPoints,
  enableDynamicSizing,
  enableTouchThrough = true,
  withExtraShadow = false,
  onBackdropPress,
  onCloseCallback,
  animationConfigs,
  displayedInModalPresentationScreen = false,
}: PromptProps) => {
  const guard = use(PromptGuardContext);
  const [isLeaving, setIsLeaving] = useState(false);
  const { isPresented, isClosing, onClosed } = usePromptSession({
    storageKey,
    shouldPresent,
    guard,
    onCloseCallback,
  });

  useEffect(() => {
    if (!isPresented) return;
    monitoring.addAction('prompt_open', { storageKey });
    return () => {
      monitoring.addAction('prompt_close', { storageKey });
    };
  }, [isPresented, storageKey]);

  if (!isPresented) return null;
  return (
    <AboveModalScreens isNeeded={displayedInModalPresentationScreen}>
      <Sheet
        snapPoints={snapPointsOf({ height, snapPoints, enableDynamicSizing })}
        backdropOpacity={enableTouchThrough ? undefined : withExtraShadow ? 0.85 : 0.3}
        onBackdropPress={onBackdropPress}
        animationConfigs={animationConfigs}
        isClosing={isClosing || isLeaving}
        onChange={index => monitoring.addAction('bottom sheet change', { name: storageKey, index })}
        onLeaving={() => setIsLeaving(true)}
        onClosed={() => {
          monitoring.addAction('bottom sheet dismiss', { name: storageKey });
          setIsLeaving(false);
          onClosed();
        }}
      >
        {children}
      </Sheet>
    </AboveModalScreens>
  );
};
