import type { ColorValue } from 'react-native';
import Svg, { Path } from 'react-native-svg';

/** A dashed text card with a plus. */
export const UnhideIcon = ({ color, height = 16 }: { color: ColorValue; height?: number }) => (
  <Svg
    width={(height * 20) / 16}
    height={height}
    viewBox="0 0 20 16"
    fill="none"
    strokeWidth={1.25}
    strokeLinecap="round"
    aria-hidden
  >
    <Path
      d="M9.5 2.75H3.25a2.5 2.5 0 0 0-2.5 2.5v7.5a2.5 2.5 0 0 0 2.5 2.5h10.5a2.5 2.5 0 0 0 2.5-2.5v-2"
      stroke={color}
      strokeDasharray="2 2"
    />
    <Path d="M4 6.5h4.5M4 9h8.5M4 11.5h5" stroke={color} />
    <Path
      d="M15.5 0a4.5 4.5 0 1 1 0 9a4.5 4.5 0 1 1 0-9zM14.9 2.2v1.7h-1.7v1.2h1.7v1.7h1.2V5.1h1.7V3.9h-1.7V2.2z"
      fill={color}
      fillRule="evenodd"
    />
  </Svg>
);
