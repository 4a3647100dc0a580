/*
 * Shows the calculator's current settings as one sentence on a gradient, and opens the calculator
 * on a press. The method and the amounts come from the persisted UI state, while the parent
 * decides through props whether the banner appears and how its last clause begins. Opening goes
 * through a hook of its own, which logs the click before it shows the modal.
 */
import { LinearGradient } from 'expo-linear-gradient';
import type { PropsWithChildren } from 'react';
import { Icon } from '@/components/kit/media/Icon';
import { Text } from '@/components/kit/text/Text';
import { QelPressable } from '@/components/qel/QelPressable';
import { track } from '@/lib/analytics/analytics';
import { formatCurrency } from '@/lib/privacy/formatCurrency';
import { useNavigation } from '@/navigation/useNavigation';
import { useSelector } from '@/state/hooks';
import { getSavingsCalculatorState } from '@/state/persistentUi/selectors';
import { radiusPx, spacePx } from '@/theme/tokens';
import { useTheme } from '@/theme/useTheme';
import { DebtPaydownCalculatorEventNames } from '@common/constants/analytics';
import { DebtPaydownMethod } from '@common/generated/graphql';
import { SavingsCalculatorModal } from '../routes';

const UNDERLINED = { textDecorationLine: 'underline', textDecorationColor: 'rgba(255, 255, 255, 0.5)' } as const;

const Underlined = ({ children }: PropsWithChildren) => (
  <Text size="small" fontStyle="medium" color="content.white" style={UNDERLINED}>
    {children}
  </Text>
);

/** Opens the calculator, and counts that. */
export function useOpenCalculator() {
  const { showModal } = useNavigation();
  return () => {
    track(DebtPaydownCalculatorEventNames.CalculatorClicked);
    showModal(SavingsCalculatorModal);
  };
}

interface Props {
  /**
   * Settles the case of the closing clause: true where an amount stands before it. It has to agree
   * with the stored amounts, or a capital lands in the middle of the sentence.
   */
  hasAdditionalPayments: boolean;
  shouldShowBanner: boolean;
}

/** Says what the calculator adds to the planned payments, and opens it. */
export function SavingsCalculatorBanner({ hasAdditionalPayments, shouldShowBanner }: Props) {
  const open = useOpenCalculator();
  const { background } = useTheme().variables.color;
  const {
    additionalMonthlyPayment = 0,
    additionalOneTimePayment = 0,
    debtPaydownMethod,
  } = useSelector(getSavingsCalculatorState);
  // Comes after the hooks, because React needs the same hooks to run in every render, whether the
  // banner is hidden or not.
  if (!shouldShowBanner) return null;
  // Also decides the capital of the one-time clause, which opens the sentence if there is no
  // monthly amount.
  const hasMonthlyPayment = additionalMonthlyPayment > 0;

  // With 250 a month, 1000 once and AVALANCHE, all three clauses appear and only the first has a
  // capital. With 0 a month, the sentence opens at "Additional one time payment". The amounts are
  // compared with 0 first, because a bare 0 before && would itself be rendered.
  return (
    <QelPressable onPress={open} className="rounded-lg active:opacity-80">
      <LinearGradient
        colors={[background.gradientRed, background.gradientOrange]}
        start={{ x: 0, y: 0.5 }}
        end={{ x: 1, y: 0.5 }}
        style={{
          flexDirection: 'row',
          alignItems: 'center',
          gap: spacePx.sm,
          padding: spacePx.default,
          borderRadius: radiusPx.lg,
        }}
      >
        <Icon name="calculator" size={16} color="content.white" />
        <Text size="small" fontStyle="medium" color="content.white" style={{ flexShrink: 1 }}>
          {hasMonthlyPayment && (
            <>
              Additional monthly payment of <Underlined>{formatCurrency(additionalMonthlyPayment)}</Underlined>
              {' applied, '}
            </>
          )}
          {additionalOneTimePayment > 0 && (
            <>
              {hasMonthlyPayment ? 'additional' : 'Additional'} one time payment of{' '}
              <Underlined>{formatCurrency(additionalOneTimePayment)}</Underlined>
              {' applied, '}
            </>
          )}
          {hasAdditionalPayments ? 'utilizing the ' : 'Utilizing the '}
          <Underlined>{debtPaydownMethod === DebtPaydownMethod.AVALANCHE ? 'Avalanche' : 'Snowball'} Method</Underlined>
        </Text>
      </LinearGradient>
    </QelPressable>
  );
}
