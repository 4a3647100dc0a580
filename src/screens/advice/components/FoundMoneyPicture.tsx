/*
 * Draws a fixed scene of three paper cards, each with a payment row, and three coins, all placed
 * by coordinates in one 360 by 140 view box.
 */
import { Coin, Paper, PaymentRow } from '../pictures/parts';
import { Scene } from '../pictures/scenes';

/** Coins that come out from between the household's payments. */
export function FoundMoneyPicture() {
  // Each row's x is 14 and its y 23 more than its card's, so move the two together.
  return (
    <Scene viewBox="0 0 360 140">
      <Paper x={24} y={14} width={148} height={46} />
      <PaymentRow x={38} y={37} width={120} nameWidth={44} color="#7c5cbf" />
      <Paper x={190} y={28} width={148} height={46} />
      <PaymentRow x={204} y={51} width={120} nameWidth={36} color="#2f8f83" />
      <Paper x={48} y={78} width={148} height={46} />
      <PaymentRow x={62} y={101} width={120} nameWidth={40} color="#d9734e" />
      <Coin x={232} y={106} />
      <Coin x={286} y={108} size={0.85} />
      <Coin x={259} y={92} size={1.2} />
    </Scene>
  );
}
