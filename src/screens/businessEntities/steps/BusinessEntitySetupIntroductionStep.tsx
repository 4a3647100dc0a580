/*
 * The opening step of the setup: a title, a description, a footnote and a picture, with one button
 * that calls `onNext`. It holds no state and asks for no data.
 */
import { QelButton } from '@/components/qel/QelButton';
import { QelText } from '@/components/qel/QelText';
import { BUSINESS_ENTITY_INTRO_CONTENT } from '../shared/constants';
import { SetupStep } from '@/screens/household/shared/SetupStep';
import { BusinessIntroPicture } from '../shared/pictures';

/**
 * Read once when the module loads, as the texts depend on no props.
 */
const { title, description, footnote, getStartedLabel } = BUSINESS_ENTITY_INTRO_CONTENT;

export function BusinessEntitySetupIntroductionStep({ onNext }: { onNext: () => void }) {
  return (
    <SetupStep
      title={title}
      subtitle={description}
      footer={
        <QelButton variant="primary" size="lg" onPress={onNext}>
          {getStartedLabel}
        </QelButton>
      }
    >
      <QelText size="sm" color="secondary" className="text-center">
        {footnote}
      </QelText>
      <BusinessIntroPicture />
    </SetupStep>
  );
}
