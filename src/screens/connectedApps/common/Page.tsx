/*
 * Provides the layout that the connected-app pages share: a scrolling page with an optional
 * footer, rows that pair an icon with text, and an inline help link. The page places its children
 * first and the footer after them in the same scroll view, with ClearOfToasts directly above the
 * footer's content. Without a footer, both are left out.
 */
import type { PropsWithChildren, ReactNode } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { type OcticonName, Octicons } from '@/components/glyphs/glyphSets';
import { Text2 } from '@/components/text/Text2';
import { TextWithPress } from '@/components/text/TextWithPress';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { ClearOfToasts } from '@/components/toasts/ClearOfToasts';
import { trackError } from '@/errors/trackError';
import { openAddress } from '@/platform/openAddress';

/** The footer sits at the bottom. It scrolls with the content, so a small screen can't hide what is being agreed to. */
export const Page = ({ footer, children }: PropsWithChildren<{ footer?: ReactNode }>) => (
  <ScrollView alwaysBounceVertical={false} contentContainerStyle={styles.content}>
    {children}
    {footer && (
      <View style={styles.footer}>
        <ClearOfToasts />
        {footer}
      </View>
    )}
  </ScrollView>
);

/**
 * Uses the same row style as IconRow, so a change to its gap or alignment affects both.
 */
export const ButtonRow = ({ children }: PropsWithChildren) => <View style={styles.row}>{children}</View>;

/** One thing that an app may or may no longer do. */
export const IconRow = ({ icon, text }: { icon: OcticonName; text: string }) => {
  const { colors } = useTheme();
  return (
    <View style={styles.row}>
      <View style={[styles.icon, { backgroundColor: colors.bgMuted }]}>
        <Octicons name={icon} size={16} />
      </View>
      <Text2 style={styles.rowText}>{text}</Text2>
    </View>
  );
};

/** An inline link to a help page. */
export const HelpLink = ({ url, children }: { url: string; children: string }) => {
  const { atoms } = useTheme();
  return (
    <TextWithPress style={[atoms.colorLink, styles.link]} onPress={() => openAddress(url).catch(trackError)}>
      {children}
    </TextWithPress>
  );
};

/**
 * flexGrow stretches short content to the height of the view, which the footer's automatic top
 * margin needs to push it down; without it the footer would follow right after the content. The
 * icon's radius is half its 36-point side, which makes a circle.
 */
const styles = StyleSheet.create({
  content: { flexGrow: 1, gap: sizes.s4, padding: sizes.s4 },
  footer: { gap: sizes.s3, marginTop: 'auto' },
  row: { flexDirection: 'row', alignItems: 'center', gap: sizes.s3 },
  icon: { width: 36, height: 36, borderRadius: 18, alignItems: 'center', justifyContent: 'center' },
  rowText: { flex: 1 },
  link: { textDecorationLine: 'underline' },
});
