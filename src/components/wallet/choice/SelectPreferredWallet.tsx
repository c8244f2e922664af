/*
 * Lets any component below the provider ask for a wallet and wait for the answer. A request opens
 * the chooser and returns a promise held by the selection object; choosing stores the preference
 * and resolves that promise, and closing the sheet rejects it. Requests made while the chooser is
 * open share its outcome. A switch between two outside wallets also brings up a sheet that advises
 * a relaunch.
 */
import { createContext, type PropsWithChildren, use, useEffect, useState } from 'react';
import { AutoDisplayingBottomSheetModal } from '@/components/sheets/AutoDisplayingBottomSheetModal';
import { BottomSheetContentContainer } from '@/components/sheets/BottomSheetContentContainer';
import { BottomSheetHeader } from '@/components/sheets/BottomSheetHeader';
import { RelaunchBrimlarkBottomSheet } from '@/components/sheets/RelaunchBrimlarkBottomSheet';
import { forwarded } from '@/utilities/forwardedContexts';
import { sleep } from '@/utilities/scheduling';
import type { WalletAdapter, WalletType } from '@/wallet/adapter';
import { isOutsideWalletType } from '@/wallet/configs';
import { useRootConnectedWallet } from '@/wallet/RootConnectedWallet';
import { PreferredWalletButtonGroup } from './PreferredWalletButtonGroup';
import { createSelection } from './selection';

type SelectPreferredWallet = {
  preferredWallet?: WalletType;
  setPreferredWallet: (type?: WalletType) => Promise<void>;
  /** Opens the chooser and resolves to the user's choice; rejects with 4001 when it is closed. */
  selectPreferredWallet: () => Promise<WalletAdapter>;
};

/**
 * Throws when one of the context's functions is called, not when the context is read. The return
 * type never lets it stand in for both functions.
 */
const outsideProvider = (): never => {
  throw new Error('Must be called within SelectPreferredWalletContext provider');
};

const Context = forwarded(
  createContext<SelectPreferredWallet>({
    setPreferredWallet: outsideProvider,
    selectPreferredWallet: outsideProvider,
  }),
);

export const useSelectPreferredWallet = () => use(Context);

/** Lets the chooser slide away before the next sheet rises. */
const closingTime = 300;

/** The protocol's client can only be configured for one wallet app in each launch. */
const needsRelaunch = (from: WalletType | undefined, to: WalletType | undefined) =>
  from !== to && isOutsideWalletType(from) && isOutsideWalletType(to);

/** Whatever asked for a wallet may be a sheet itself. */
const aboveEverything = { keepsOtherSheets: true, displayedInModalPresentationScreen: true };

export const SelectPreferredWalletProvider = ({ children }: PropsWithChildren) => {
  const { preferredWallet, setPreferredWallet: applyChoice } = useRootConnectedWallet();
  // createSelection is passed as the initializer, so the provider keeps one list of waiters
  // through all its renders.
  const [selection] = useState(createSelection);
  const [isChoosing, setIsChoosing] = useState(false);
  const [advisesRelaunch, setAdvisesRelaunch] = useState(false);
  // The function that open returns serves as the effect's cleanup. Unmounting rejects everyone
  // still waiting, and a later wait rejects at once instead of hanging. If the effect runs again,
  // the selection reopens.
  useEffect(() => selection.open(), [selection]);

  const selectPreferredWallet = () => {
    setIsChoosing(true);
    return selection.wait();
  };

  const setPreferredWallet = async (type?: WalletType) => {
    // Compares with the wallet preferred until now: coinbase to rainbow needs the advice, brimlark
    // to rainbow doesn't.
    if (needsRelaunch(preferredWallet, type)) setAdvisesRelaunch(true);
    await applyChoice(type);
  };

  const choose = async (type: WalletType) => {
    // Comes first because it may fail. The sheet then stays open, the callers keep waiting, and
    // the error reaches the button group, which logs it.
    const wallet = await applyChoice(type);
    const closed = sleep(closingTime);
    // Takes the waiters off the list before the sheet closes, so a dismissal that follows finds
    // nobody to reject. They get the wallet only after the closing time has passed.
    selection.resolve(closed.then(() => wallet));
    setIsChoosing(false);
    await closed;
    // preferredWallet is still the value from the render that created this function, so the old
    // choice is compared with the new one although applyChoice has finished.
    if (needsRelaunch(preferredWallet, type)) setAdvisesRelaunch(true);
  };

  const cancelChoice = () => {
    setIsChoosing(false);
    selection.reject();
  };
  const endAdvice = () => setAdvisesRelaunch(false);

  return (
    <Context value={{ preferredWallet, setPreferredWallet, selectPreferredWallet }}>
      {children}
      {isChoosing && (
        <AutoDisplayingBottomSheetModal
          {...aboveEverything}
          name="choosePreferredWallet"
          onDismiss={cancelChoice}
        >
          <BottomSheetContentContainer>
            <BottomSheetHeader title="Choose your wallet" />
            <PreferredWalletButtonGroup preferredWallet={preferredWallet} onSelect={choose} />
          </BottomSheetContentContainer>
        </AutoDisplayingBottomSheetModal>
      )}
      {advisesRelaunch && (
        <AutoDisplayingBottomSheetModal {...aboveEverything} name="relaunchBrimlark" onDismiss={endAdvice}>
          <RelaunchBrimlarkBottomSheet onConfirm={endAdvice} />
        </AutoDisplayingBottomSheetModal>
      )}
    </Context>
  );
};
