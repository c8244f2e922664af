/*
 * Opens from a link or the catalogue and offers one action for installation. A url parameter leads
 * to an action fetched from that address; otherwise the action is built from the parameters
 * themselves, once validateLegacyAction has accepted them. Both paths hand InstallForm an install
 * function, and the form supplies the id of the action to replace, runs the function and then
 * leaves the screen. Parameters that fail validation show an explanation instead of the form.
 */
import { StyleSheet, View } from 'react-native';
import { SharedAmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import { useVellomireAction } from '@/api/quibs/actionCatalogue';
import { useAddQuibAction, useEnableQuibAction } from '@/api/quibs/installedActions';
import { ButtonV2 } from '@/components/buttons/ButtonV2';
import { Press } from '@/components/buttons/Press';
import { Octicons } from '@/components/glyphs/glyphSets';
import { buildScreen, type ScreenProps } from '@/components/screen/buildScreen';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { useRootToast } from '@/components/toasts/useRootToast';
import { usePop, useUnmediatedNavigation } from '@/routing/useNavigationMethods';
import { usePossiblyNavigateOrOpenUrl } from '@/routing/usePossiblyNavigateOrOpenUrl';
import { InstallForm } from './InstallForm';
import { type LegacyAction, validateLegacyAction } from './validateLegacyAction';

const AboutLink = ({ url }: { url: string }) => {
  const { colors, atoms } = useTheme();
  const followLink = usePossiblyNavigateOrOpenUrl();
  return (
    <Press accessibilityRole="link" onPress={() => followLink({ url })} style={styles.link}>
      <Text2 style={atoms.colorLink}>Learn more </Text2>
      <Octicons name="link-external" size={14} color={colors.textLink} />
    </Press>
  );
};

const AddQuibAction = ({ url }: { url: string }) => {
  // The result is read without a loading check, so the hook has to deliver data on the first
  // render, with loading and failure handled above this component.
  const { name, icon, description, aboutUrl, action } = useVellomireAction({ actionUrl: url }).data.result
    .action;
  const addQuibAction = useAddQuibAction();
  const { trackEvent } = useAnalytics();
  const { pop } = useUnmediatedNavigation();
  const toast = useRootToast();

  // The event and the toast come after the awaited request, so a rejected request skips both and
  // reaches InstallForm, which reports it. A replaceId of undefined means that no installed action
  // is given up.
  const install = async (replaceId?: string) => {
    await addQuibAction({ actionUrl: url, replaceId });
    trackEvent(SharedAmpEvent.AddQuibAction, {
      actionName: name,
      actionIcon: icon,
      actionType: action?.type,
      actionUrl: url,
    });
    toast.show(`${name} added to action bar`, {
      type: 'quibAction',
      placement: 'bottom',
      data: { quibAction: { octicon: icon } },
    });
  };
  return (
    <InstallForm name={name} icon={icon} url={url} install={install} leave={() => pop()}>
      {!!description && <Text2 align="center">{description}</Text2>}
      {!!aboutUrl && <AboutLink url={aboutUrl} />}
    </InstallForm>
  );
};

/**
 * Installs an action described entirely by the link's parameters, so there is nothing to fetch and
 * no description or about link to show. The host in the form comes from postUrl.
 */
const AddQuibActionLegacy = ({ name, octicon, action }: LegacyAction) => {
  const enableQuibAction = useEnableQuibAction();
  const { trackEvent } = useAnalytics();
  const { popToTop } = useUnmediatedNavigation();
  const toast = useRootToast();

  // Follows the same order as the install above: request first, then event and toast, so that
  // success is announced only when the request has resolved.
  const install = async (replaceId?: string) => {
    await enableQuibAction({ name, octicon, action, replaceId });
    trackEvent(SharedAmpEvent.AddQuibAction, {
      actionName: name,
      actionIcon: octicon,
      actionType: action.actionType,
      actionUrl: action.postUrl,
    });
    toast.show(`${name} added to action bar`, { type: 'success', placement: 'bottom' });
  };
  // Leaving returns to the first screen of the stack, whereas the fetched variant goes back a
  // single screen.
  return (
    <InstallForm name={name} icon={octicon} url={action.postUrl} install={install} leave={() => popToTop()} />
  );
};

const InvalidAction = ({ message }: { message: string }) => {
  const pop = usePop();
  return (
    <View style={styles.invalid}>
      <View style={styles.explanation}>
        <Text2 accessibilityRole="header" size="xl" weight="semibold">
          Invalid action
        </Text2>
        <Text2 color="danger">{message}</Text2>
      </View>
      <ButtonV2 title="Continue" variant="secondary" onPress={() => pop()} />
    </View>
  );
};

/**
 * A url takes precedence, and any other parameters are then ignored.
 */
const AddQuibActionContent = ({ route: { params } }: ScreenProps<'AddQuibAction'>) => {
  if (params.url) return <AddQuibAction url={params.url} />;
  // The validator returns either an action or a message, so a string result means that the link
  // was rejected.
  const result = validateLegacyAction(params);
  return typeof result === 'string' ? (
    <InvalidAction message={result} />
  ) : (
    <AddQuibActionLegacy {...result} />
  );
};

export const AddQuibActionScreen = buildScreen({ name: 'AddQuibAction' }, AddQuibActionContent);

const styles = StyleSheet.create({
  link: { flexDirection: 'row', alignItems: 'center', minHeight: 44 },
  invalid: { flex: 1, padding: sizes.s4 },
  explanation: { flex: 1, alignItems: 'center', justifyContent: 'center', gap: sizes.s2 },
});
