import { View } from 'react-native';
import type { ButtonGroupOption } from '@/components/buttons/ButtonGroup';
import { Switch } from '@/components/fields/Switch';

/** The whole row is the control; the switch only shows its state. */
export const notificationsOption = ({
  isOn,
  toggle,
}: {
  isOn: boolean;
  toggle: () => unknown;
}): ButtonGroupOption => ({
  label: 'Notifications',
  checked: isOn,
  onPress: toggle,
  icon: () => (
    <View aria-hidden {...{ inert: true }} style={{ pointerEvents: 'none' }}>
      <Switch value={isOn} />
    </View>
  ),
});
