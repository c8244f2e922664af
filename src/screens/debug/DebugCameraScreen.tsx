/*
 * Shows an admin a full-screen camera preview with a button that switches between the front and
 * back cameras. Until access is granted, a prompt with a grant button takes its place.
 */
import { CameraView, useCameraPermissions } from 'expo-camera';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Press } from '@/components/buttons/Press';
import { buildScreen } from '@/components/screen/buildScreen';
import { Empty } from '@/components/states/Empty';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useIsAdmin } from '@/state/useIsAdmin';
import { WithActions } from './debugLayout';

const DebugCameraScreenContent = () => {
  const [permission, requestPermission] = useCameraPermissions();
  const [isFront, setIsFront] = useState(false);
  // The permission is null until its state has been read, so nothing is drawn rather than a prompt
  // that might vanish at once.
  if (!permission) return null;
  if (!permission.granted)
    return (
      <WithActions actions={[{ title: 'Grant permission', onPress: requestPermission }]}>
        <Empty icon="device-camera" message="We need your permission to show the camera" />
      </WithActions>
    );
  // The preview fills the screen absolutely, and the button comes after it so that it is drawn on
  // top.
  return (
    <View style={styles.screen}>
      <CameraView facing={isFront ? 'front' : 'back'} style={StyleSheet.absoluteFill} />
      <Press style={styles.flip} onPress={() => setIsFront(!isFront)}>
        <Text2 size="2xl" weight="bold" color="light">
          Flip Camera
        </Text2>
      </Press>
    </View>
  );
};

/**
 * The check sits outside the content, so the camera permission hook does not run for anyone else.
 */
const AdminCamera = () => (useIsAdmin() ? <DebugCameraScreenContent /> : null);

export const DebugCameraScreen = buildScreen({ name: 'DebugCamera' }, AdminCamera);

const styles = StyleSheet.create({
  screen: { flex: 1, alignItems: 'center', justifyContent: 'flex-end' },
  flip: {
    marginBottom: sizes.s12,
    paddingHorizontal: sizes.s5,
    paddingVertical: sizes.s3,
    borderRadius: 28,
    backgroundColor: 'rgba(0, 0, 0, 0.6)',
  },
});
