import { createContext, type PropsWithChildren, use, useRef, useState } from 'react';
import { BottomSheetModal } from '@/components/sheets/BottomSheetModal';
import { useBottomSheetModalRef } from '@/components/sheets/useBottomSheetModalRef';
import { forwarded } from '@/utilities/forwardedContexts';
import { MuteUserBottomSheet, type MuteUserRequest } from './MuteUserBottomSheet';

type Outcome = { muted: boolean };

const MuteUserContext = forwarded(
  createContext({
    muteUser: (_: MuteUserRequest): Promise<Outcome> =>
      Promise.reject(new Error('Must be called in MuteUserContext provider')),
  }),
);

/** `muteUser` asks the viewer to confirm a mute or block, and resolves when its sheet has closed. */
export const useMuteUser = () => use(MuteUserContext);

export const MuteUserProvider = ({ children }: PropsWithChildren) => {
  const sheet = useBottomSheetModalRef();
  const [request, setRequest] = useState<MuteUserRequest>();
  const pending = useRef<{ resolve: (outcome: Outcome) => void; request: MuteUserRequest }>(undefined);
  const confirmed = useRef<MuteUserRequest>(undefined);

  const settle = () => {
    pending.current?.resolve({ muted: confirmed.current === pending.current.request });
    pending.current = undefined;
    confirmed.current = undefined;
  };

  const muteUser = (next: MuteUserRequest) =>
    new Promise<Outcome>(resolve => {
      settle();
      pending.current = { resolve, request: next };
      setRequest(next);
      sheet.current?.present();
    });

  return (
    <MuteUserContext value={{ muteUser }}>
      {children}
      <BottomSheetModal name="muteUser" ref={sheet} onDismiss={settle}>
        {request && (
          <MuteUserBottomSheet
            key={request.targetZun}
            {...request}
            onCancel={() => sheet.current?.close()}
            onMute={() => {
              confirmed.current = request;
            }}
          />
        )}
      </BottomSheetModal>
    </MuteUserContext>
  );
};
