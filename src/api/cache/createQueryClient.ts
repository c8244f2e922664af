import { QueryClient } from '@tanstack/react-query';
import { applyQueryDefaults, defaultOptions } from './queryDefaults';

/** The one server-data cache of the process. */
export const createQueryClient = () => {
  const queryClient = new QueryClient({ defaultOptions });
  applyQueryDefaults(queryClient);
  return queryClient;
};
