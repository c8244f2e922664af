/*
 * Renders pairing steps as an ordered list and supplies the wording of the scanning step. Steps
 * with named keys keep the order they are written in, but whole-number keys are sorted first: '2'
 * before '1' in the object still comes out as '1', '2'.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { OrderedListItem } from '@/components/text/OrderedListItem';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';

/** Numbered steps, in the order of their keys. */
export const Instructions = ({ steps }: { steps: Record<string, ReactNode> }) => (
  <View style={styles.steps}>
    {Object.entries(steps).map(([key, text], index) => (
      <OrderedListItem key={key} index={index} text={text} />
    ))}
  </View>
);

/**
 * The device completes "on your …", so it must be a bare noun: "desktop" gives "scan the QR code
 * on your desktop".
 */
export const ScanInstruction = ({ device }: { device: string }) => (
  <Text2>
    On this device, open the <Text2 weight="bold">Camera</Text2> app and scan the QR code on your {device}
  </Text2>
);

const styles = StyleSheet.create({ steps: { gap: sizes.s3, padding: sizes.s4 } });
