import { View } from 'react-native';
import { Touchable } from '@/components/kit/buttons/Touchable';
import { Icon } from '@/components/kit/media/Icon';
import { QelButton } from '@/components/qel/QelButton';
import { QelText } from '@/components/qel/QelText';
import { SHARED_VIEWS } from '@common/copy/sharedViews';

const { TITLE, SUBTITLE, GET_STARTED_BUTTON } = SHARED_VIEWS.BANNER;

type Props = { onGetStarted: () => void; onDismiss: () => void };

/** Invites a member to say whose account is whose. */
export function SharedViewsBanner({ onGetStarted, onDismiss }: Props) {
  return (
    <View className="gap-sm rounded-lg bg-background-primary p-default shadow-sm">
      <View className="gap-3xs pr-xl">
        <View className="flex-row items-center gap-xs">
          <Icon name="shared" size={14} color="content.info" />
          <QelText role="heading" aria-level={2} weight="medium" color="info">
            {TITLE}
          </QelText>
        </View>
        <QelText size="sm" color="secondary">
          {SUBTITLE}
        </QelText>
      </View>
      <QelButton variant="primary" className="self-start" onPress={onGetStarted}>
        {GET_STARTED_BUTTON}
      </QelButton>
      <View className="absolute top-3 right-3">
        <Touchable useMinimumArea aria-label="Dismiss" onPress={onDismiss}>
          <Icon name="x" size={16} color="content.secondary" />
        </Touchable>
      </View>
    </View>
  );
}
