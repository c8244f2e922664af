import {
  type ReactNode,
  type Ref,
  useEffect,
  useImperativeHandle,
  useLayoutEffect,
  useRef,
  useState,
} from 'react';
import { monitoring } from '@/platform/monitoring';
import { useLatest } from '@/utilities/hooks';
import { AboveModalScreens } from './AboveModalScreens';
import { useSheetList } from './BottomSheetHost';
import { ForwardedContexts, useForwardedValues } from './ForwardedContexts';
import { Sheet, type SheetAppearance } from './Sheet';
import type { PresentedSheet, SheetList } from './sheetList';

export type BottomSheetModalMethods = {
  present: () => void;
  close: () => void;
};

type BottomSheetModalProps = Pick<SheetAppearance, 'snapPoints' | 'enablePanDownToClose'> & {
  /** The sheet's name in monitoring. */
  name: string;
  children: ReactNode;
  ref?: Ref<BottomSheetModalMethods>;
  onDismiss?: () => void;
  /** Sizes the sheet to its content instead of `snapPoints`. */
  enableDynamicSizing?: boolean;
  /** Null hides the drag handle. */
  handleComponent?: null;
  /** Shows the sheet above modal screens, too. */
  displayedInModalPresentationScreen?: boolean;
};

/** Sends the owner's content and contexts to the host, like a portal. */
const SheetPortal = ({
  list,
  id,
  render,
}: {
  list: SheetList;
  id: number;
  render: (sheet: PresentedSheet) => ReactNode;
}) => {
  const values = useForwardedValues();
  useLayoutEffect(() => {
    list.change({
      type: 'render',
      id,
      render: sheet => <ForwardedContexts values={values}>{render(sheet)}</ForwardedContexts>,
    });
  });
  return null;
};

/** An app-wide sheet. Its content is mounted only while it is presented. */
export const BottomSheetModal = ({
  name,
  children,
  ref,
  onDismiss,
  enableDynamicSizing = true,
  snapPoints,
  handleComponent,
  displayedInModalPresentationScreen = false,
  ...appearance
}: BottomSheetModalProps) => {
  const list = useSheetList();
  const [presented, setPresented] = useState<number>();
  const current = useRef<number>(undefined);
  const latestOnDismiss = useLatest(onDismiss);

  const present = () => {
    if (!list || list.isUp(current.current)) return;
    current.current = list.open();
    setPresented(current.current);
    monitoring.addAction('bottom sheet modal open', { name, index: 0 });
  };

  const close = () => {
    if (current.current !== undefined) list?.change({ type: 'close', id: current.current });
  };

  const onClosed = (id: number) => {
    list?.change({ type: 'remove', id });
    monitoring.addAction('bottom sheet modal close', { name });
    // It was presented again while closing, so don't report a dismissal.
    if (current.current !== id) return;
    current.current = undefined;
    setPresented(undefined);
    monitoring.addAction('bottom sheet modal dismiss', { name });
    latestOnDismiss.current?.();
  };

  useImperativeHandle(ref, () => ({ present, close }));

  useEffect(
    () => () => {
      if (current.current !== undefined) list?.change({ type: 'abandon', id: current.current });
    },
    [list],
  );

  if (!list || presented === undefined) return null;
  return (
    <SheetPortal
      key={presented}
      list={list}
      id={presented}
      render={({ id, isClosing }) => (
        <AboveModalScreens isNeeded={displayedInModalPresentationScreen && !list.isInModalScreen}>
          <Sheet
            {...appearance}
            backdropOpacity={0.3}
            followsKeyboard
            snapPoints={enableDynamicSizing ? undefined : snapPoints}
            withHandle={handleComponent !== null}
            isClosing={isClosing}
            onLeaving={() => list.change({ type: 'close', id })}
            onClosed={() => onClosed(id)}
          >
            {children}
          </Sheet>
        </AboveModalScreens>
      )}
    />
  );
};
