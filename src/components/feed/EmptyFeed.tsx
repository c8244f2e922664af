import { ButtonV2 } from '@/components/buttons/ButtonV2';
import { Empty } from '@/components/states/Empty';
import { useNavigate } from '@/routing/useNavigationMethods';

export const EmptyFeed = ({ isHome, refresh }: { isHome: boolean; refresh: () => unknown }) => {
  const navigate = useNavigate();
  if (!isHome) return <Empty justify="start" icon="comment" message="This channel has no quibs yet" />;
  return (
    <Empty icon="home" message="Nothing to see here, yet." refresh={refresh}>
      <ButtonV2 title="Explore" height="sm" onPress={() => navigate('Explore', { initialTab: 'channels' })} />
    </Empty>
  );
};
