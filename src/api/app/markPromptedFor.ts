import { useVellomireApiClient } from '@/api/client/VellomireApiClientProvider';
import { useInvalidateUserAppContext } from './userAppContext';

/** Tells the backend that the user has seen a prompt, and hears from it what follows. */
export const useMarkPromptedFor = () => {
  const { apiClient } = useVellomireApiClient();
  const invalidateUserAppContext = useInvalidateUserAppContext();
  return async ({ promptType }: { promptType: string }) => {
    await apiClient.markPromptedFor({ promptType });
    await invalidateUserAppContext();
  };
};
