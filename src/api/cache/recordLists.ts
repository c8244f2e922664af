import type { ApiResponse } from '@/api/client/AbstractVellomireApiClient';
import type { Result } from '@/api/operations/operation';
import type { ChannelRecord } from '@/api/records/ChannelRecord';
import type { QuibRecord } from '@/api/records/QuibRecord';
import type { UserRecord } from '@/api/records/UserRecord';
import type { FamilyTools } from './family';

/** What a `pagedFamily` needs beside its key, given the request for one page. Merges the records into the global cache. */
const listOf =
  <Field extends 'users' | 'channels' | 'quibs', Item>(field: Field, idOf: (item: Item) => string | number) =>
  <Parameters, Page extends Result<Record<Field, Item[]>>>(
    request: (
      tools: FamilyTools,
      parameters: Parameters,
      cursor: string | undefined,
    ) => Promise<ApiResponse<Page>>,
  ) => ({
    fetch: async (tools: FamilyTools, parameters: Parameters, cursor: string | undefined) => {
      const { data } = await request(tools, parameters, cursor);
      const merge = tools.merge[field] as (items: Item[]) => void;
      merge(data.result[field]);
      return data;
    },
    itemsOf: (page: Page) => page.result[field],
    idOf,
  });

export const listOfUsers = listOf('users', (user: UserRecord) => user.zun);
export const listOfChannels = listOf('channels', (channel: ChannelRecord) => channel.key);
/** A list can hold both a quib and its author's requib of it. */
export const listOfQuibs = listOf('quibs', ({ hash, requib }: QuibRecord) => `${hash}:${!!requib}`);
