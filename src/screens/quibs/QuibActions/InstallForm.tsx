/*
 * Presents an action and runs the caller's install function, handling the action limit, the busy
 * state and failures for both kinds of action. When the user can't add another action, an
 * installed one is picked for replacement, and Notice shows it with a way to choose differently.
 * The choice comes back from the selection screen through a callback, and its id is passed to
 * install.
 */
import { useNavigation } from '@react-navigation/native';
import { type ReactNode, useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import type { QuibAction } from '@/api/records/UserAppContextRecord';
import { ButtonV2 } from '@/components/buttons/ButtonV2';
import { GuardedButton } from '@/components/buttons/GuardedButton';
import { Press } from '@/components/buttons/Press';
import { Octicons } from '@/components/glyphs/glyphSets';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { useRootToast } from '@/components/toasts/useRootToast';
import { trackError } from '@/errors/trackError';
import { useAsyncAction } from '@/errors/useAsyncAction';
import { useNavigate, usePop } from '@/routing/useNavigationMethods';
import { useUserAppContext } from '@/state/UserAppContext';
import { hostOf } from '@/utilities/hostOf';
import { ActionTile } from './ActionTile';

/**
 * Explains where actions are found or, at the limit, that one has to go. The selection screen
 * receives the current list and the onSelect callback as route params, so the choice lands in this
 * form's state.
 */
const Notice = ({ replaced, onSelect }: { replaced?: QuibAction; onSelect: (id: string) => void }) => {
  const { colors, atoms } = useTheme();
  const { quibActions, canAddQuibAction } = useUserAppContext();
  const navigate = useNavigate();
  return (
    <View style={[styles.notice, { backgroundColor: colors.bgMuted }]}>
      {canAddQuibAction ? (
        <Text2 align="center">
          Actions can be triggered by tapping <Octicons name="apps" size={18} /> on any quib.
        </Text2>
      ) : (
        <>
          <Text2 weight="semibold">You've reached your action limit.</Text2>
          <Text2>Select an action to replace:</Text2>
        </>
      )}
      {replaced && (
        <Press
          onPress={() => navigate('SelectQuibAction', { quibActions, onSelect })}
          style={[styles.replaced, atoms.border, { backgroundColor: colors.bgAppStart }]}
        >
          <Text2 numberOfLines={1} style={atoms.flex1}>
            {replaced.name}
          </Text2>
          <Octicons name="arrow-right" size={18} />
        </Press>
      )}
    </View>
  );
};

type InstallFormProps = {
  name: string;
  icon: string;
  url: string;
  /** Shown between the name and the host. */
  children?: ReactNode;
  /**
   * Must reject on failure: a resolved promise counts as installed and closes the form.
   */
  install: (replaceId?: string) => Promise<unknown>;
  leave: () => void;
};

/** Presents an action and installs it, in place of another when the user has no slot left. */
export const InstallForm = ({ name, icon, url, children, install, leave }: InstallFormProps) => {
  const { quibActions, canAddQuibAction } = useUserAppContext();
  const navigation = useNavigation();
  const pop = usePop();
  const toast = useRootToast();
  // Stores the id rather than the action, so the replaced action is looked up in the current list
  // on each render. Without a choice, or when the chosen id is no longer in the list, the last
  // action is taken: with A, B and C installed that is C, until the user picks another.
  const [chosenId, setChosenId] = useState<string>();
  // Derived, because a link can open this screen before the installed list has loaded.
  const replaced = canAddQuibAction
    ? undefined
    : (quibActions.find(({ id }) => id === chosenId) ?? quibActions.at(-1));

  const { run: add, isBusy } = useAsyncAction(
    async () => {
      await install(replaced?.id);
      // The user may have moved on while the request ran. Leaving then would navigate away from a
      // screen that has nothing to do with this form.
      if (navigation.isFocused()) leave();
    },
    {
      // The form stays open after a failure, so the user can try again with the same choice.
      onError: error => {
        trackError(error);
        toast.show('Failed to add action', { type: 'danger' });
      },
    },
  );
  // Cancel is disabled during the request, so the form can't be dismissed with that button halfway
  // through an installation.
  return (
    <>
      <ScrollView contentContainerStyle={styles.summary}>
        <ActionTile icon={icon} look="large" />
        <Text2 accessibilityRole="header" size="2xl" weight="semibold" align="center">
          {name}
        </Text2>
        {children}
        <Text2 size="sm" color="muted" align="center">
          {hostOf(url)}
        </Text2>
      </ScrollView>
      <View style={styles.footer}>
        <Notice replaced={replaced} onSelect={setChosenId} />
        <GuardedButton title="Add action" loading={isBusy} onPress={add} />
        <ButtonV2 title="Cancel" variant="faint-text" disabled={isBusy} onPress={() => pop()} />
      </View>
    </>
  );
};

const styles = StyleSheet.create({
  summary: { flexGrow: 1, alignItems: 'center', justifyContent: 'center', gap: sizes.s2, padding: sizes.s4 },
  footer: { gap: sizes.s2, paddingHorizontal: sizes.s4, paddingBottom: sizes.s2 },
  notice: { gap: sizes.s1, padding: sizes.s3, borderRadius: 12, marginBottom: sizes.s1 },
  replaced: {
    flexDirection: 'row',
    alignItems: 'center',
    minHeight: 44,
    marginTop: sizes.s1,
    paddingHorizontal: sizes.s3,
    borderRadius: 8,
  },
});
