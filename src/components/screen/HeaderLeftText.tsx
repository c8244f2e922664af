import { Platform } from 'react-native';
import { HeaderRightSubmit } from '@/components/buttons/HeaderRightSubmit';
import { sizes } from '@/components/theme/sizes';
import { useGoBack } from '@/routing/useNavigationMethods';

// Native headers add this margin themselves.
const margins = { marginLeft: Platform.OS === 'web' ? sizes.s3 : 0, marginRight: 0 };

/** A text button for the left slot of a header. */
export const HeaderLeftText = ({ title, onPress }: { title: string; onPress: () => void }) => (
  <HeaderRightSubmit actionTextOverload={title} onPress={onPress} style={margins} />
);

export const HeaderCancelText = () => {
  const goBack = useGoBack();
  return <HeaderLeftText title="Cancel" onPress={goBack} />;
};
