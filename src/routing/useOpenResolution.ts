import { Platform } from 'react-native';
import { useGlobalPrompts } from '@/state/GlobalPrompts';
import {
  arePromptsAvailable,
  isRouteAvailable,
  type NavigationActions,
  navigationContainer,
} from './navigationActions';
import type { UniversalLinkResolution } from './resolveUniversalLink';
import type { RouteName } from './routes';

/** Whether it can be opened now: its screen is registered, or it is a prompt and the user is signed in. */
export const canOpen = (resolution: UniversalLinkResolution) =>
  resolution.type === 'prompt' ? arePromptsAvailable() : isRouteAvailable(resolution.name);

/** On iOS, a mini app hides the prompt of a composer action, but not the payments that a form in it asks for. */
const isHiddenByMiniApp = () =>
  Platform.OS === 'ios' && navigationContainer.getCurrentRoute()?.name === 'AppFrame';

export const useOpenResolution = () => {
  const { showGlobalPrompt } = useGlobalPrompts();
  return (resolution: UniversalLinkResolution, actions: NavigationActions, method?: 'push' | 'navigate') => {
    if (resolution.type === 'prompt') {
      const { composerAction } = resolution.globalPromptData;
      if (composerAction && isHiddenByMiniApp()) actions.push('ComposerAction', composerAction);
      else showGlobalPrompt(resolution);
    } else {
      // The cast is safe: a resolution's params always match its name.
      const open = actions[method ?? resolution.type] as (name: RouteName, params: object) => void;
      open(resolution.name as RouteName, resolution.params);
    }
  };
};
