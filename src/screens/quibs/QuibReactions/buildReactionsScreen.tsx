/*
 * Turns a component that needs a full quib hash into a screen. A route carries either that hash or
 * an author with a hash prefix, and the second form is resolved to the full hash before the list
 * is rendered.
 */
import type { ComponentType } from 'react';
import { useUserQuib } from '@/api/quibs/threads';
import { buildScreen, type ScreenProps } from '@/components/screen/buildScreen';
import type { RouteParameters } from '@/routing/routes';

type ListOfQuib = ComponentType<{ quibHash: string }>;
type ThisQuib = RouteParameters['QuibQuotes'];
type Address = Exclude<ThisQuib, { quibHash: string }>;

/**
 * The lookup sits in its own component because it is a hook and can't be called conditionally.
 * Routes that already hold the hash never mount it.
 */
const ListOfQuibAt = ({ List, username, quibHashPrefix }: Address & { List: ListOfQuib }) => {
  const { data } = useUserQuib({ username, hashPrefix: quibHashPrefix });
  return <List quibHash={data.result.quib.hash} />;
};

/** A screen about one quib, which links identify by its author and hash prefix. */
export const buildReactionsScreen = <Name extends 'QuibQuotes' | 'QuibReactionUsers' | 'QuibRequibUsers'>(
  name: Name,
  List: ListOfQuib,
) => {
  const Reactions = ({ route }: ScreenProps<Name>) => {
    const params: ThisQuib = route.params;
    return 'quibHash' in params ? (
      <List quibHash={params.quibHash} />
    ) : (
      <ListOfQuibAt List={List} {...params} />
    );
  };
  return buildScreen({ name }, Reactions);
};
