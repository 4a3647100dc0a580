import { View } from 'react-native';
import { Icon, type IconName } from '@/components/kit/media/Icon';
import { QelText } from '@/components/qel/QelText';
import { DEBT_CHART_HEIGHT } from './chartSize';

/** Says in a chart's place why there is none. */
export const DebtPaydownChartEmptyState = ({ message, icon = 'info' }: { message: string; icon?: IconName }) => (
  <View className="items-center justify-center px-xl" style={{ height: DEBT_CHART_HEIGHT }}>
    <View className="flex-row items-center gap-xs rounded-xl border border-border-primary bg-background-primary px-default py-sm">
      <Icon name={icon} size={16} color="content.primary" />
      <QelText size="sm" className="shrink">
        {message}
      </QelText>
    </View>
  </View>
);
