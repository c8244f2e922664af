/*
 * Holds the shared building blocks of the developer tool screens, so that these look and behave
 * alike. A page scrolls its children with even gaps, and headings and fields both lay out their
 * top line with the same row, which pushes a title or label to the left and a link or action to
 * the right.
 */
import type { ComponentProps, PropsWithChildren, ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { Textarea } from '@/components/fields/Textarea';
import { FormScrollView } from '@/components/screen/FormScrollView';
import { Link } from '@/components/text/Link';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { typeScale } from '@/components/theme/typeScale';
import { trackError } from '@/errors/trackError';
import { openInAppBrowser } from '@/platform/openAddress';
import { framesDocumentationUrl } from '@/settings';

/** For text that is read by a machine. */
export const verbatim = { autoCapitalize: 'none', autoCorrect: false, spellCheck: false } as const;

export const ToolPage = ({ children }: PropsWithChildren) => (
  <FormScrollView bottomOffset={sizes.s6} contentContainerStyle={styles.page}>
    {children}
  </FormScrollView>
);

export const ToolRow = ({ children }: PropsWithChildren) => <View style={styles.row}>{children}</View>;

/**
 * `docsSection` is the anchor within the documentation page, without the "#". Leaving it out, or
 * passing an empty string, hides the link.
 */
type ToolHeadingProps = { title: string; subtitle?: string; docsSection?: string };

export const ToolHeading = ({ title, subtitle, docsSection }: ToolHeadingProps) => (
  <View>
    <ToolRow>
      <Text2 role="heading" size="lg" weight="semibold">
        {title}
      </Text2>
      {!!docsSection && (
        <Link
          title="view docs"
          size="sm"
          onPress={() => openInAppBrowser(`${framesDocumentationUrl}#${docsSection}`).catch(trackError)}
        />
      )}
    </ToolRow>
    {!!subtitle && (
      <Text2 size="sm" color="muted">
        {subtitle}
      </Text2>
    )}
  </View>
);

export const ToolLabel = ({ text }: { text: string }) => (
  <Text2 size="sm" color="muted">
    {text}
  </Text2>
);

/**
 * Takes whatever Textarea takes, plus a label and an optional element shown at the right of that
 * label.
 */
type ToolFieldProps = ComponentProps<typeof Textarea> & { label: string; action?: ReactNode };

/**
 * The caller's props are spread last and so replace the defaults. The embed field uses this to be
 * announced as "Embed URL" while showing "URL". A given `inputStyle` replaces the small type size
 * instead of adding to it, so a caller that wants both has to repeat `typeScale.sm`.
 */
export const ToolField = ({ label, action, ...props }: ToolFieldProps) => (
  <View style={styles.field}>
    <ToolRow>
      <ToolLabel text={label} />
      {action}
    </ToolRow>
    <Textarea accessibilityLabel={label} numberOfLines={2} inputStyle={typeScale.sm} {...props} />
  </View>
);

const styles = StyleSheet.create({
  page: { padding: sizes.s4, paddingBottom: sizes.s8, gap: sizes.s3 },
  row: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: sizes.s3 },
  field: { gap: sizes.s1 },
});
