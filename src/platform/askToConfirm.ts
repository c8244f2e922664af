import { showAlert } from './showAlert';

type Question = {
  title: string;
  message?: string;
  /** What the button says that goes on. */
  confirm: string;
  cancel?: string;
  isDestructive?: boolean;
};

/** Asks with the system's alert; true once the person has agreed. */
export const askToConfirm = ({ title, message, confirm, cancel = 'Cancel', isDestructive }: Question) =>
  new Promise<boolean>(resolve => {
    showAlert(title, message, [
      { text: cancel, style: 'cancel', onPress: () => resolve(false) },
      { text: confirm, style: isDestructive ? 'destructive' : 'default', onPress: () => resolve(true) },
    ]);
  });
