/*
 * Three fixed illustrations for the advice screens, each a Scene with shapes placed by hand in a
 * space of 320 by 240 units. All of them start from the same Paper, which spans 52 to 268 across
 * and 36 to 204 down. What is written later is painted over what came before, so the order of the
 * elements is part of the drawing. Theme colours are read by hooks at the top of each picture,
 * while the coins and merchant circles keep fixed ones.
 */
import type { ReactNode } from 'react';
import { View } from 'react-native';
import Svg, { Circle, Line, Path, Rect } from 'react-native-svg';
import { useCSSColorVariable as useColor } from '@/theme/useCSSColorVariable';
import { Coin, Paper, PaymentRow, Tick } from './parts';

/** It fills a frame of its own proportions, and stands in the middle of a wider one. */
export function Scene({ viewBox = '0 0 320 240', children }: { viewBox?: string; children: ReactNode }) {
  // The view takes its size from its parent and adds none of its own, so the parent needs a
  // height. In a frame of 400 by 240 the drawing keeps its scale and leaves 40 units free on
  // either side, which the background fills. Screen readers skip it.
  return (
    <View aria-hidden className="absolute inset-0 bg-background-info">
      <Svg viewBox={viewBox} width="100%" height="100%" preserveAspectRatio="xMidYMid meet">
        {children}
      </Svg>
    </View>
  );
}

/** A magnifying glass over a payment that has risen. */
export function WatchPicture() {
  // The lens has a solid fill and hides the costs of the second and third payments, which leaves
  // room for the rising arrow. The handle is drawn before the lens, so that the ring covers its
  // upper end.
  const [ink, glass, rise] = [useColor('content.info'), useColor('background.primary'), useColor('content.danger')];
  return (
    <Scene>
      <Paper x={52} y={36} width={216} height={168} />
      <PaymentRow x={70} y={66} width={180} nameWidth={62} color="#7c5cbf" />
      <PaymentRow x={70} y={102} width={180} nameWidth={78} color="#2f8f83" />
      <PaymentRow x={70} y={138} width={180} nameWidth={54} color="#d9734e" />
      <PaymentRow x={70} y={174} width={180} nameWidth={70} color="#4a7fc1" />
      <Line x1={256} y1={160} x2={286} y2={190} stroke={ink} strokeWidth={11} strokeLinecap="round" />
      <Circle cx={228} cy={132} r={39} fill={glass} stroke={ink} strokeWidth={7} />
      <Path
        d="M206 146L221 133L231 141L249 120M249 120H236M249 120V133"
        fill="none"
        stroke={rise}
        strokeWidth={5}
        strokeLinecap="round"
        strokeLinejoin="round"
      />
    </Scene>
  );
}

/** What something costs now, and beside it the smaller bar with what is left over. */
export function SavingPicture() {
  // The heights belong together: the dashed box of 50, a gap of 6 and the blue bar of 62 add up to
  // the 118 of the grey bar, and both columns end at 180. The last coin sits in the centre of the
  // dashed box, at 156 + 23 and 62 + 25. A change to one height needs the others moved too.
  const [grey, blue] = [useColor('border.primaryHover'), useColor('content.info')];
  const [green, soft] = [useColor('content.success'), useColor('background.success')];
  return (
    <Scene>
      <Paper x={52} y={36} width={216} height={168} />
      <Rect x={86} y={62} width={46} height={118} rx={8} fill={grey} />
      <Rect
        x={156}
        y={62}
        width={46}
        height={50}
        rx={8}
        fill={soft}
        stroke={green}
        strokeWidth={2}
        strokeDasharray="5 5"
      />
      <Rect x={156} y={118} width={46} height={62} rx={8} fill={blue} />
      <Line x1={74} y1={186} x2={246} y2={186} stroke={grey} strokeWidth={3} strokeLinecap="round" />
      <Coin x={228} y={88} />
      <Coin x={246} y={60} size={0.75} />
      <Coin x={179} y={87} size={0.95} />
    </Scene>
  );
}

/** Steps, two of them done. */
export function StepsPicture() {
  const [grey, light, green] = [
    useColor('border.primaryHover'),
    useColor('border.primary'),
    useColor('content.success'),
  ];
  // A plain function and not a component; y is the middle of the step. The steps are 50 apart, so
  // the dividers at 95 and 145 fall halfway between them.
  const step = (y: number, width: number) => (
    <>
      <Rect x={76} y={y - 9} width={width} height={8} rx={4} fill={grey} />
      <Rect x={76} y={y + 4} width={width * 0.7} height={6} rx={3} fill={light} />
    </>
  );
  return (
    <Scene>
      <Paper x={52} y={36} width={216} height={168} />
      {step(70, 108)}
      {step(120, 84)}
      {step(170, 98)}
      <Line x1={70} y1={95} x2={250} y2={95} stroke={light} strokeWidth={1.5} />
      <Line x1={70} y1={145} x2={250} y2={145} stroke={light} strokeWidth={1.5} />
      <Tick x={236} y={70} color={green} />
      <Tick x={236} y={120} color={green} />
      <Circle cx={236} cy={170} r={10} fill="none" stroke={grey} strokeWidth={2.5} />
      <Coin x={274} y={50} />
    </Scene>
  );
}
