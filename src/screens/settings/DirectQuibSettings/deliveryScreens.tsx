/*
 * Builds the direct quib settings: a summary screen and one choice screen for each of two groups
 * of senders. A single table gives each group its preference field, heading and choices, and one
 * hook reads and saves from it. The summary uses that hook for the current values, and the choice
 * screens use it to change them.
 */
import { StyleSheet } from 'react-native';
import { useTrackEvent } from '@/analytics/EventingProvider';
import { Press } from '@/components/buttons/Press';
import { SelectOne } from '@/components/fields/SelectOne';
import { Divider } from '@/components/glyphs/Divider';
import { ChevronRightIcon } from '@/components/glyphs/glyphSets';
import { buildScreen } from '@/components/screen/buildScreen';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { useNavigationMethods } from '@/routing/useNavigationMethods';
import { directQuibRequestsHelpUrl } from '@/settings';
import { HelpButton, SettingsHeading, SettingsPage } from '../settingsLayout';
import { usePreference } from '../usePreference';

/**
 * Keyed by the stored preference values. The summary rows and the choice screens both look up
 * their wording here, so the two agree.
 */
const labels = { primary: 'Allow', request: 'Request only', block: "Don't allow" };

/**
 * The order of choices matters because the first one is the default: with nothing saved, other
 * senders resolve to 'request' and show as "Request only". Moving 'block' to the front would
 * change that default. The const assertion keeps fields and choices as literal types, so each
 * choice can index the labels.
 */
const groups = {
  recommended: {
    field: 'recommendDirectQuibInbox',
    heading: 'Choose whether suggested users can send you messages',
    choices: ['primary', 'request', 'block'],
  },
  other: {
    field: 'defaultDirectQuibInbox',
    heading: 'Choose whether other users can send you messages',
    choices: ['request', 'block'],
  },
} as const;

/** The first choice of a group is its default. */
const useDelivery = (classification: keyof typeof groups) => {
  const { field, choices } = groups[classification];
  const { trackEvent } = useTrackEvent();
  // The event is passed as the onSaved callback instead of being sent when an option is pressed.
  // It carries the group's key as its classification.
  return usePreference(field, choices[0], {
    onSaved: preference =>
      trackEvent({ name: 'update direct quib inbox preference', props: { classification, preference } }),
  });
};

const DeliveryChoice = ({ group }: { group: keyof typeof groups }) => {
  const { heading, choices } = groups[group];
  const [value, choose] = useDelivery(group);
  // Built from the group's own choices, so 'primary' is offered for suggested users but not for
  // others.
  const options = choices.map(choice => ({ value: choice, title: labels[choice] }));
  return (
    <SettingsPage>
      <SelectOne title={heading} options={options} value={value} onChange={choose} hideDividerOnLastOption />
    </SettingsPage>
  );
};

/**
 * Without a value the row has just its title and chevron. The double negation turns an empty value
 * into false, which React skips, where a bare string outside a text element would be an error in
 * React Native.
 */
const LinkRow = ({ title, value, onPress }: { title: string; value?: string; onPress: () => unknown }) => {
  const { colors } = useTheme();
  return (
    <Press style={styles.row} onPress={onPress}>
      <Text2 style={styles.title}>{title}</Text2>
      {!!value && <Text2 color="muted">{value}</Text2>}
      <ChevronRightIcon size={18} color={colors.textMuted} />
    </Press>
  );
};

const DirectQuibSettingsScreenContent = () => {
  const { push, navigate } = useNavigationMethods();
  // Takes the value alone from each hook; changes are made on the screens these rows open.
  const [recommended] = useDelivery('recommended');
  const [other] = useDelivery('other');
  return (
    <SettingsPage>
      <SettingsHeading title="Notifications" />
      <LinkRow title="Push notifications" onPress={() => push('NotificationSettings')} />
      <Divider marginVertical="slim" />
      <SettingsHeading title="Direct Quib delivery">
        <HelpButton url={directQuibRequestsHelpUrl} />
      </SettingsHeading>
      <Text2 color="muted">
        By default direct quibs from people you follow will always be delivered to your primary inbox.
      </Text2>
      <Text2 color="muted">You can choose how direct quibs are filtered for the following:</Text2>
      <LinkRow
        title="Suggested users"
        value={labels[recommended]}
        onPress={() => navigate('DirectQuibSettingsRecommended')}
      />
      <LinkRow title="Others" value={labels[other]} onPress={() => navigate('DirectQuibSettingsOthers')} />
    </SettingsPage>
  );
};

/**
 * Fixes the group, giving buildScreen a component that needs no props of its own.
 */
const Recommended = () => <DeliveryChoice group="recommended" />;
const Others = () => <DeliveryChoice group="other" />;

export const DirectQuibSettingsScreen = buildScreen(
  { name: 'DirectQuibSettings' },
  DirectQuibSettingsScreenContent,
);
export const DirectQuibSettingsRecommendedScreen = buildScreen(
  { name: 'DirectQuibSettingsRecommended' },
  Recommended,
);
export const DirectQuibSettingsOthersScreen = buildScreen({ name: 'DirectQuibSettingsOthers' }, Others);

/**
 * The title takes the spare width, which pushes the value and chevron to the far edge of the row.
 */
const styles = StyleSheet.create({
  row: { minHeight: 44, flexDirection: 'row', alignItems: 'center', gap: sizes.s2 },
  title: { flex: 1 },
});
