/*
 * Lets a signed-in user pick the kind of device to pair, then shows the steps for that kind. The
 * first screen pushes one of the two instruction screens by route name. Those two are static text
 * built from the same list component, and no pairing work happens here: the user carries on by
 * scanning a code with the Camera app.
 */
import { StyleSheet, View } from 'react-native';
import { ButtonGroup } from '@/components/buttons/ButtonGroup';
import { buildScreen } from '@/components/screen/buildScreen';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { usePush } from '@/routing/useNavigationMethods';
import { webOrigin } from '@/settings';
import { InlineLink } from '../InlineLink';
import { Instructions, ScanInstruction } from '../Instructions';

const MyDevices = () => {
  const push = usePush();
  return (
    <View style={styles.page}>
      <Text2 size="sm" color="muted">
        Choose the type of device you would like to log in to. You can download the apps{' '}
        <InlineLink size="sm" title="here" url={`${webOrigin}/~/download`} />.
      </Text2>
      <ButtonGroup
        options={[
          {
            label: 'Pair with desktop',
            icon: 'device-desktop',
            // The pushed name has to equal the one given to buildScreen for the desktop
            // instructions at the end of the module.
            onPress: () => push('MyDevicesAddADesktopDevice'),
          },
          {
            label: 'Pair with mobile',
            icon: 'device-mobile',
            onPress: () => push('MyDevicesAddAMobileDevice'),
          },
        ]}
      />
    </View>
  );
};

/**
 * The keys open, choose and scan identify the list items for React, and their written order gives
 * the indexes 0, 1 and 2.
 */
const AddADesktopDevice = () => (
  <Instructions
    steps={{
      open: 'Open Brimlark on your desktop',
      choose: (
        <Text2>
          Click <Text2 weight="bold">Login</Text2>, then choose <Text2 weight="bold">Mobile</Text2>
        </Text2>
      ),
      scan: <ScanInstruction device="desktop" />,
    }}
  />
);

/**
 * Kept apart from the desktop steps because the button names to look for on the new device are
 * different.
 */
const AddAMobileDevice = () => (
  <Instructions
    steps={{
      open: 'Open Brimlark on your new mobile device ',
      choose: (
        <Text2>
          Tap <Text2 weight="bold">Sign in</Text2>, then choose{' '}
          <Text2 weight="bold">Pair with another device</Text2>
        </Text2>
      ),
      scan: <ScanInstruction device="new mobile device" />,
    }}
  />
);

/**
 * These calls run before the styles constant below is set. That works because MyDevices reads
 * styles only when it renders, after the module has loaded.
 */
export const MyDevicesScreen = buildScreen({ name: 'MyDevices' }, MyDevices);
export const MyDevicesAddADesktopDeviceScreen = buildScreen(
  { name: 'MyDevicesAddADesktopDevice' },
  AddADesktopDevice,
);
export const MyDevicesAddAMobileDeviceScreen = buildScreen(
  { name: 'MyDevicesAddAMobileDevice' },
  AddAMobileDevice,
);

const styles = StyleSheet.create({ page: { gap: sizes.s4, padding: sizes.s4 } });
