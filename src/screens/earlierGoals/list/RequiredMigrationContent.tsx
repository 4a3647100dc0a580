/*
 * Shows a card that explains the update and leads to its announcement. Its one button is the only
 * action, with no way to dismiss the card.
 */
import { View } from 'react-native';
import { PageBody } from '@/components/pages/PageBody';
import { QelButton } from '@/components/qel/QelButton';
import { QelText } from '@/components/qel/QelText';
import { useNavigation } from '@/navigation/useNavigation';
import { REQUIRED_MIGRATION } from '@common/copy/goalsUpdate';
import { Illustration } from '../components/Illustration';

/**
 * Taken from the shared copy once, when the module loads.
 */
const { title, titleAccent, subtitle } = REQUIRED_MIGRATION.gateCard;

/** Stands in place of the goals once the update can't be put off any more. */
export function RequiredMigrationContent() {
  const { showModalByName } = useNavigation();
  // The accent is nested in the heading after a line break, so it gets its own line and colour
  // while both parts stay one heading.
  return (
    <PageBody>
      <View className="gap-default rounded-lg bg-background-primary p-xl shadow-sm">
        <QelText role="heading" size="xl" weight="medium" className="text-center">
          {`${title}\n`}
          <QelText size="xl" weight="medium" color="brand">
            {titleAccent}
          </QelText>
        </QelText>
        <QelText color="secondary" className="text-center">
          {subtitle}
        </QelText>
        <Illustration name="hero" />
        <QelButton variant="primary" onPress={() => showModalByName('GoalsAnnouncementScreen')}>
          See what’s new
        </QelButton>
      </View>
    </PageBody>
  );
}
