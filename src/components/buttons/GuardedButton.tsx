import { ButtonV2, type ButtonV2Props } from './ButtonV2';
import { useTapGuard } from './useTapGuard';

/** For what must not happen by accident: signing, paying, pairing, handing over a key. */
export const GuardedButton = (props: Omit<ButtonV2Props, 'guard'>) => (
  <ButtonV2 {...props} guard={useTapGuard()} />
);
