import { View } from 'react-native';
import { MeasureView } from '@/components/kit/layout/MeasureView';
import { QelButton } from '../qel/QelButton';
import { QelText } from '../qel/QelText';
import type { EChartHandlers, EChartOption } from './engine/types';
import { useChartCanvas } from './engine/useChartCanvas';

export type { EChartOption } from './engine/types';

export type EChartProps = EChartHandlers & {
  /** Memoise it: each new record draws the chart afresh. */
  option: EChartOption;
  /** By default the width of the parent. */
  width?: number;
  height: number;
  'aria-label'?: string;
  testID?: string;
};

/** Draws an option record of the chart engine. The chart's room is held while the engine loads. */
export function EChart({ width, height, 'aria-label': label = 'Chart', testID, ...props }: EChartProps) {
  const { Canvas, hasFailed, retry } = useChartCanvas(props.option);
  const size = { width: width ?? '100%', height } as const;

  if (hasFailed) {
    return (
      <View role="alert" className="items-center justify-center gap-sm" style={size} testID={testID}>
        <QelText size="sm" color="secondary">
          {"This chart couldn't be loaded"}
        </QelText>
        <QelButton onPress={retry}>Try again</QelButton>
      </View>
    );
  }

  const draw = (room = 0) => Canvas && room > 0 && <Canvas {...props} width={room} height={height} />;

  return (
    <View
      accessible={!props.scrubbing}
      role={props.scrubbing ? 'group' : 'img'}
      aria-label={label}
      aria-busy={!Canvas}
      style={size}
      testID={testID}
    >
      {width === undefined ? <MeasureView style={size}>{(layout) => draw(layout?.width)}</MeasureView> : draw(width)}
    </View>
  );
}
