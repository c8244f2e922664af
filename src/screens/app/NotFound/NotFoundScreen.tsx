/*
 * Shows a fixed message with a question icon and offers no action.
 */
import { buildScreen } from '@/components/screen/buildScreen';
import { Empty } from '@/components/states/Empty';

const NotFoundScreenContent = () => <Empty icon="question" message="This page does not exist." />;

export const NotFoundScreen = buildScreen({ name: 'NotFound' }, NotFoundScreenContent);
