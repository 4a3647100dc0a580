/*
 * Draws a decorative night sky in three layers: a gradient, two translucent hills, and bursts with
 * small stars on top. Both drawings share a box of 360 by 165, but the hills are stretched to the
 * width of the parent, while the bursts keep their proportions and stay round. The picture fills
 * its parent absolutely and so needs one with a height.
 */
import { LinearGradient } from 'expo-linear-gradient';
import { StyleSheet, View } from 'react-native';
import Svg, { Circle, Path } from 'react-native-svg';

const SKY = ['#1f4f7d', '#2b2350'] as const;
const GOLD = '#f5c56b';

/** Each burst as the place and the length of its rays. */
const BURSTS = [
  { x: 92, y: 58, reach: 34, color: GOLD },
  { x: 196, y: 36, reach: 22, color: '#f29a76' },
  { x: 276, y: 70, reach: 28, color: '#8fd3ae' },
];
const RAYS = 12;

/**
 * Builds one path around the origin, which the burst's translate then moves into place.
 */
function getRays(reach: number) {
  return Array.from({ length: RAYS }, (_, ray) => {
    // Spreads the rays evenly over the circle: with 12 of them, ray 1 stands at 30 degrees and ray
    // 3 at 90.
    const angle = (ray / RAYS) * 2 * Math.PI;
    const at = (distance: number) =>
      `${(Math.cos(angle) * distance).toFixed(1)} ${(Math.sin(angle) * distance).toFixed(1)}`;
    // A ray starts at 40% of its reach, which leaves the middle open. With a reach of 34, ray 0 is
    // "M13.6 0.0L34.0 0.0".
    return `M${at(reach * 0.4)}L${at(reach)}`;
  }).join('');
}

/** Fireworks over hills. */
export function YearlyReviewPicture() {
  return (
    <View aria-hidden style={StyleSheet.absoluteFill}>
      <LinearGradient colors={SKY} style={StyleSheet.absoluteFill} />
      {/* Without a place of its own, a drawing would lie under the sky. The hills stretch, the fireworks stay whole. */}
      <View style={StyleSheet.absoluteFill}>
        <Svg width="100%" height="100%" viewBox="0 0 360 165" preserveAspectRatio="none">
          <Path d="M0 140C60 104 130 128 180 138S300 108 360 128V165H0Z" fill="#ffffff" opacity={0.12} />
          <Path d="M0 152C80 128 150 158 220 146S320 138 360 150V165H0Z" fill="#ffffff" opacity={0.16} />
        </Svg>
      </View>
      <View style={StyleSheet.absoluteFill}>
        <Svg width="100%" height="100%" viewBox="0 0 360 165">
          {BURSTS.map(({ x, y, reach, color }) => (
            <Path
              key={x}
              d={getRays(reach)}
              transform={`translate(${x} ${y})`}
              stroke={color}
              strokeWidth={2.5}
              strokeLinecap="round"
            />
          ))}
          {[30, 142, 236, 330].map((x, index) => (
            <Circle key={x} cx={x} cy={index % 2 === 0 ? 24 : 88} r={1.6} fill="#ffffff" />
          ))}
        </Svg>
      </View>
    </View>
  );
}
