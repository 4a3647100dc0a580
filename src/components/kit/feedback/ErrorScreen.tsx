/*
 * Fills a screen with an error icon, a title, a description and, when a retry is possible, a
 * button. The texts come from an optional error object and fall back to the shared copy, so the
 * component can be rendered with no props.
 */
import { View, type StyleProp, type ViewStyle } from 'react-native';
import { QelButton } from '@/components/qel/QelButton';
import { QelAlertTriangleIcon } from '@/components/qel/QelIcon';
import { QelText } from '@/components/qel/QelText';
import { ERROR_MESSAGES, ERROR_TITLES } from '@common/copy/errors';

export interface ScreenError {
  /** The title. */
  message?: string;
  description?: string;
  buttonText?: string;
  /** Without it there is no button. */
  onRetry?: () => unknown;
}

/** What a screen shows in place of content that it could not get. */
export function ErrorScreen({ screenError, style }: { screenError?: ScreenError; style?: StyleProp<ViewStyle> }) {
  // The button text falls back only when it is undefined, whereas an empty message or description
  // also gets the stock copy, through the || below. What onRetry returns is dropped, so the button
  // shows no pending state.
  const { message, description, buttonText = 'Try again', onRetry } = screenError ?? {};
  return (
    <View role="alert" className="flex-1 items-center justify-center p-3xl" style={style}>
      <View className="mb-xl h-16 w-16 items-center justify-center rounded-full bg-background-danger">
        <QelAlertTriangleIcon size={32} color="content.danger" />
      </View>
      <QelText size="lg" weight="medium" className="mb-xs max-w-[400px] text-center">
        {message || ERROR_TITLES.OOPS_SOMETHING_WENT_WRONG}
      </QelText>
      <QelText size="sm" color="secondary" className="max-w-[400px] text-center">
        {description || ERROR_MESSAGES.DEFAULT}
      </QelText>
      {onRetry && (
        <View className="mt-xl">
          <QelButton variant="default" size="md" onPress={() => void onRetry()}>
            {buttonText}
          </QelButton>
        </View>
      )}
    </View>
  );
}
