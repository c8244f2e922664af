import type { ColorValue } from 'react-native';
import Svg, { Circle, Path } from 'react-native-svg';
import { LineDrawing } from '@/components/glyphs/LineDrawing';

type IconProps = { color: ColorValue; size: number };

const disc = 'M12 1a11 11 0 1 0 0 22a11 11 0 1 0 0-22z';

/** A filled circle with an exclamation mark cut out. */
export const ExclamationCircleIcon = ({ color, size }: IconProps) => (
  <Svg aria-hidden width={size} height={size} viewBox="0 0 24 24">
    <Path
      fill={color}
      fillRule="evenodd"
      d={`${disc}M12 6a1.1 1.1 0 0 1 1.1 1.1v5.8a1.1 1.1 0 0 1-2.2 0V7.1A1.1 1.1 0 0 1 12 6zM12 15.6a1.3 1.3 0 1 1 0 2.6a1.3 1.3 0 1 1 0-2.6z`}
    />
  </Svg>
);

const checkmarkProportion = 1.0134255076790133;

/** A filled circle with a check mark cut out. */
export const CheckmarkCircleIcon = ({ color, height }: { color: ColorValue; height: number }) => (
  <Svg aria-hidden width={height * checkmarkProportion} height={height} viewBox="0 0 25.8008 25.459">
    <Path
      fill={color}
      fillRule="evenodd"
      d="M12.9 0a12.73 12.73 0 1 1 0 25.459a12.73 12.73 0 1 1 0-25.459zM18.9 8.2a1.15 1.15 0 0 0-1.62.2l-5.6 7.2l-3-3.1a1.15 1.15 0 0 0-1.66 1.6l3.94 4.1a1.15 1.15 0 0 0 1.74-.09l6.4-8.3a1.15 1.15 0 0 0-.2-1.61z"
    />
  </Svg>
);

/** An outlined circle with an arrow pointing up and right. */
export const ArrowNECircleIcon = (props: IconProps) => (
  <LineDrawing {...props} strokeWidth={1.8}>
    <Circle cx={12} cy={12} r={10} />
    <Path d="M9 15l6-6M9.8 9H15v5.2" />
  </LineDrawing>
);

/** The placeholder for a missing avatar. */
export const PersonCircleFillIcon = ({ color, size }: IconProps) => (
  <Svg aria-hidden width={size} height={size} viewBox="1 1 22 22">
    <Path
      fill={color}
      fillRule="evenodd"
      d={`${disc}M12 5.2a4 4 0 1 1 0 8a4 4 0 1 1 0-8zM5.2 18.2c1.5-2.4 4-3.6 6.8-3.6s5.3 1.2 6.8 3.6a9.2 9.2 0 0 1-13.6 0z`}
    />
  </Svg>
);
