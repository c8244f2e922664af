/*
 * Lets descendants open a profile sheet for a user given by number. One state object holds both
 * the request's id and the user, and the sheet is mounted while a user is set. Each request raises
 * the id, which gives the sheet a new key and tells dismissals apart.
 */
import { createContext, type PropsWithChildren, Suspense, use, useState } from 'react';
import { AutoDisplayingBottomSheetModal } from '@/components/sheets/AutoDisplayingBottomSheetModal';
import { ViewProfileBottomSheet, ViewProfileBottomSheetSuspenseFallback } from './ViewProfileBottomSheet';

type ViewProfile = (user: { zun: number }) => Promise<void>;

const ViewProfileActionContext = createContext<{ viewProfile: ViewProfile }>({
  viewProfile: () => Promise.reject(new Error('Must be called in ViewProfileActionContext provider')),
});

export const useViewProfileAction = () => use(ViewProfileActionContext);

/** Shows a short profile on behalf of a mini app. */
export const ViewProfileActionProvider = ({ children }: PropsWithChildren) => {
  const [{ id, zun }, setRequest] = useState<{ id: number; zun?: number }>({ id: 0 });
  // Resolves once the request is set, not when the sheet closes.
  const viewProfile: ViewProfile = async user => setRequest(last => ({ id: last.id + 1, zun: user.zun }));
  // A replaced sheet reports its dismissal after the next one has opened.
  const onDismiss = () => setRequest(last => (last.id === id ? { id } : last));

  return (
    <ViewProfileActionContext value={{ viewProfile }}>
      {children}
      {zun !== undefined && (
        <AutoDisplayingBottomSheetModal key={id} name="ViewProfileAction" onDismiss={onDismiss}>
          <Suspense fallback={<ViewProfileBottomSheetSuspenseFallback />}>
            <ViewProfileBottomSheet zun={zun} />
          </Suspense>
        </AutoDisplayingBottomSheetModal>
      )}
    </ViewProfileActionContext>
  );
};
