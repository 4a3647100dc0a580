/*
 * Invites the user to start, with a heading, a subtitle and a button above the feature cards. The
 * button calls onStartSaving and is disabled while isOptingIn is true, so a second press can't
 * start it again.
 */
import { QelButton } from '@/components/qel/QelButton';
import { QelText } from '@/components/qel/QelText';
import { FOUND_MONEY_ADVICE } from '@common/copy/foundMoneyAdvice';
import { AdviceFeatureCards } from './AdviceFeatureCards';
import { AdvicePage, PromptCard } from './AdvicePage';

/**
 * The heading is joined from three pieces with nothing between them, since JSX drops the line
 * breaks, so the spaces have to be in the copy.
 */
const { HEADING, HEADING_AND, HEADING_SUFFIX, SUBTITLE, CTA } = FOUND_MONEY_ADVICE.ONBOARDING;
/**
 * Set on the inner italic text too, so both share one size. The letter spacing of -1.6 is 5% of
 * the font size of 32.
 */
const DISPLAY = { fontSize: 32, lineHeight: 42, letterSpacing: -1.6 };

interface Props {
  onStartSaving: () => void;
  isOptingIn: boolean;
  showDisclaimer?: boolean;
}

export function OnboardingView({ onStartSaving, isOptingIn, showDisclaimer = false }: Props) {
  return (
    <AdvicePage disclaimer={showDisclaimer && FOUND_MONEY_ADVICE.DISCLAIMER_PRE_OPT_IN}>
      <PromptCard>
        <QelText role="heading" aria-level={1} className="max-w-prompt text-center font-secondary-book" style={DISPLAY}>
          {HEADING}
          <QelText className="font-secondary-medium italic" style={DISPLAY}>
            {HEADING_AND}
          </QelText>
          {HEADING_SUFFIX}
        </QelText>
        <QelText color="secondary" className="max-w-prompt text-center">
          {SUBTITLE}
        </QelText>
        <QelButton size="md" variant="primary" className="mt-default" disabled={isOptingIn} onPress={onStartSaving}>
          {CTA}
        </QelButton>
      </PromptCard>
      <AdviceFeatureCards />
    </AdvicePage>
  );
}
