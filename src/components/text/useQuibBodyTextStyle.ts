import { StyleSheet } from 'react-native';
import { bodyFontSize, bodyLineHeight, directQuibFontSize } from '@/components/theme/typeScale';

const styles = StyleSheet.create({
  inList: { fontSize: bodyFontSize, lineHeight: bodyLineHeight },
  large: { fontSize: directQuibFontSize, lineHeight: 21.25 },
});

export const useQuibBodyTextStyle = (large?: boolean) => (large ? styles.large : styles.inList);
