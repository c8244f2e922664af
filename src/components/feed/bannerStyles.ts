import { StyleSheet } from 'react-native';

export const bannerStyles = StyleSheet.create({
  frame: { paddingHorizontal: 12, paddingTop: 8, paddingBottom: 4 },
  row: { flexDirection: 'row', alignItems: 'center', gap: 10, minHeight: 48, padding: 12 },
  text: { flex: 1 },
});
