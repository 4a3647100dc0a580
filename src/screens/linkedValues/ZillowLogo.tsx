/*
 * Draws the Zillow mark and word as an SVG in one blue, wrapped in Untranslated because the word
 * is a brand name.
 */
import Svg, { Path, Text, type SvgProps } from 'react-native-svg';
import { Untranslated } from '@/platform/pageText';

const BLUE = '#006AFF';

/**
 * The size equals the viewBox, so one drawing unit is one layout unit. Props come last: a width of
 * 222 and a height of 48 draw it at double size.
 */
export const ZillowLogo = (props: SvgProps) => (
  <Untranslated>
    <Svg width={111} height={24} viewBox="0 0 111 24" accessibilityLabel="Zillow" {...props}>
      <Path
        fill={BLUE}
        d="M12.006 0L1.086 8.627v3.868c3.386-2.013 11.219-5.13 14.763-6.015.11-.024.16.005.227.078.372.427 1.586 1.899 1.916 2.301a.128.128 0 0 1-.03.195 43.607 43.607 0 0 0-6.67 6.527c-.03.037-.006.043.012.03 2.642-1.134 8.828-2.94 11.622-3.452V8.627zm-.48 11.177c-2.136.708-8.195 3.307-10.452 4.576V24h21.852v-7.936c-2.99.506-11.902 3.16-15.959 5.246a.183.183 0 0 1-.23-.036l-2.044-2.429c-.055-.061-.062-.098.011-.208 1.574-2.3 4.789-5.899 6.833-7.418.042-.03.031-.06-.012-.042Z"
      />
      <Text x={30} y={21} fontSize={25} fontWeight="800" letterSpacing={-0.6} fill={BLUE}>
        Zillow
      </Text>
    </Svg>
  </Untranslated>
);
