import { type ComponentType, type PropsWithChildren, useState, useSyncExternalStore } from 'react';
import { AppState } from 'react-native';
import { useDefaultToastProviderProps } from '@/components/theme/useDefaultToastProviderProps';
import { useOnForeground } from '@/utilities/hooks';
import { useKeyboardVisibility } from '@/utilities/useKeyboardVisibility';
import { AboveModals } from './AboveModals';
import { PlainToast } from './PlainToast';
import { ToastColumn } from './ToastColumn';
import { ToastMotion } from './ToastMotion';
import { createToastList, type Toast } from './toastList';
import { toastRenderers } from './toastRenderers';
import { ToastContext } from './useToast';

type ToastRenderer = ComponentType<Toast>;

type ToastHostProps = PropsWithChildren<
  Partial<ReturnType<typeof useDefaultToastProviderProps>> & {
    swipeEnabled?: boolean;
    /** Custom renderers by type; other types render as plain text. */
    renderType?: Record<string, ToastRenderer>;
    /** Shows the toasts above modal screens too. */
    isAboveModals?: boolean;
  }
>;

/** Shows its descendants' toasts on top of them. */
export const ToastHost = ({
  children,
  swipeEnabled = true,
  renderType = toastRenderers,
  isAboveModals = false,
  ...overrides
}: ToastHostProps) => {
  const settings = { ...useDefaultToastProviderProps(), ...overrides };
  const [list] = useState(() => createToastList(settings.duration, AppState));
  useOnForeground(list.restartTimers);
  const { keyboardHeight } = useKeyboardVisibility();
  const toasts = useSyncExternalStore(list.subscribe, list.getToasts, list.getToasts);

  const draw = (toast: Toast) => {
    const Renderer = toast.type && Object.hasOwn(renderType, toast.type) ? renderType[toast.type] : undefined;
    const placement = toast.placement ?? settings.placement;
    return (
      <ToastMotion
        key={toast.id}
        placement={placement}
        message={toast.message}
        onSwipe={swipeEnabled ? () => list.controller.hide(toast.id) : undefined}
      >
        {Renderer ? <Renderer {...toast} /> : <PlainToast {...toast} normalColor={settings.normalColor} />}
      </ToastMotion>
    );
  };

  const isAtTop = (toast: Toast) => (toast.placement ?? settings.placement) === 'top';
  const atTop = toasts.filter(isAtTop);
  const atBottom = toasts.filter(toast => !isAtTop(toast));
  const columns = (
    <>
      <ToastColumn placement="top" offset={settings.offsetTop} isEmpty={!atTop.length}>
        {atTop.map(draw)}
      </ToastColumn>
      <ToastColumn
        placement="bottom"
        offset={settings.offsetBottom + keyboardHeight}
        isEmpty={!atBottom.length}
      >
        {atBottom.map(draw)}
      </ToastColumn>
    </>
  );
  return (
    <ToastContext value={list.controller}>
      {children}
      {isAboveModals ? <AboveModals isEmpty={toasts.length === 0}>{columns}</AboveModals> : columns}
    </ToastContext>
  );
};
