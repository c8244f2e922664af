/*
 * Lets the user choose whose replies are shown, with a choice of two values kept in the
 * conversationRepliesShown preference. A new choice goes through usePreference, which shows it at
 * once and sends the analytics event after the save.
 */
import { SharedAmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import { SelectOne } from '@/components/fields/SelectOne';
import { buildScreen } from '@/components/screen/buildScreen';
import { priorityModeHelpUrl } from '@/settings';
import { HelpButton, SettingsHeading, SettingsPage } from '../settingsLayout';
import { usePreference } from '../usePreference';

/**
 * The const assertion keeps the values as 'all' and 'priority' rather than plain strings, so they
 * fit the preference's type.
 */
const options = [
  { value: 'all', title: 'Everyone' },
  { value: 'priority', title: 'Priority', subtitle: 'People I follow + Recommended' },
] as const;

const QuibsAndUsersSettingsScreenContent = () => {
  const { trackEvent } = useAnalytics();
  // With nothing stored, 'priority' is selected. Picking the option already shown is skipped
  // below, so it causes neither a request nor an event.
  const [shown, setShown] = usePreference('conversationRepliesShown', 'priority', {
    onSaved: value => trackEvent(SharedAmpEvent.SetSettingConversationRepliesShown, { value }),
  });
  return (
    <SettingsPage>
      <SettingsHeading title="Show me replies from">
        <HelpButton url={priorityModeHelpUrl} />
      </SettingsHeading>
      <SelectOne
        options={options}
        value={shown}
        onChange={value => value !== shown && setShown(value)}
        hideDividerOnLastOption
      />
    </SettingsPage>
  );
};

/** Not in the settings menu: nothing in the app opens this screen yet. */
export const QuibsAndUsersSettingsScreen = buildScreen(
  { name: 'QuibsAndUsersSettings' },
  QuibsAndUsersSettingsScreenContent,
);
