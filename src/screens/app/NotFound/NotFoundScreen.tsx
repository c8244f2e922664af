import { buildScreen } from '@/components/screen/buildScreen';
import { Empty } from '@/components/states/Empty';

export const NotFoundScreen = buildScreen({ name: 'NotFound' }, () => (
  <Empty message="This page does not exist." />
));
