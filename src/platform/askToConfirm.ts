import { showAlert } from './showAlert';

type Question = {
  title: string;
  message?: string;
  /** The confirm button's label. */
  confirm: string;
  cancel?: string;
  isDestructive?: boolean;
};

/** Shows a system alert; resolves to true if the user confirms. */
export const askToConfirm = ({ title, message, confirm, cancel = 'Cancel', isDestructive }: Question) =>
  new Promise<boolean>(resolve => {
    showAlert(title, message, [
      { text: cancel, style: 'cancel', onPress: () => resolve(false) },
      { text: confirm, style: isDestructive ? 'destructive' : 'default', onPress: () => resolve(true) },
    ]);
  });
