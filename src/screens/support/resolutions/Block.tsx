/*
 * Draws one recommended resolution and answers a press on it. `Block` chooses the drawing by
 * `__typename`: a message becomes a banner, a button or a link becomes something to press, and a
 * kind outside the union ends in a request to update the app. Both pressable kinds share `select`,
 * which tracks the press first and then opens the target, inside the app for a button and through
 * the system for a link.
 */
import { noop } from 'es-toolkit';
import { View } from 'react-native';
import { Banner, getTextColorFromTheme } from '@/components/kit/feedback/Banner';
import { Icon, type IconName } from '@/components/kit/media/Icon';
import { Markdown } from '@/components/kit/text/Markdown';
import { Text } from '@/components/kit/text/Text';
import { QelButton } from '@/components/qel/QelButton';
import { QelPressable } from '@/components/qel/QelPressable';
import { QelText } from '@/components/qel/QelText';
import { track } from '@/lib/analytics/analytics';
import { getDownloadLinkForCurrentPlatform } from '@/lib/links/externalUrls';
import { openURL } from '@/lib/links/openURL';
import { handleDeepLink } from '@/navigation/links/handleDeepLink';
import { openWithSystem } from '@/platform/urlOpener';
import { useTheme } from '@/theme/useTheme';
import { AnalyticsEventNames } from '@common/constants/analytics';
import type { MessageBlockAppearance } from '@common/generated/graphql';

type Message = {
  __typename: 'ResolutionMessageBlock';
  appearance?: MessageBlockAppearance | null;
  title?: string | null;
  text?: string | null;
};
type Action<Name> = { __typename: Name; text?: string | null; linkTo?: string | null };

export type ResolutionBlock = Message | Action<'ResolutionButtonBlock'> | Action<'ResolutionLinkBlock'>;

/**
 * The record needs an entry for each appearance, so one added to the schema won't compile until it
 * is given an icon here, or `undefined` for none.
 */
const MESSAGE_ICONS: Record<MessageBlockAppearance, IconName | undefined> = {
  error: 'alert-triangle',
  info: 'info',
  success: 'check-circle',
  warning: 'alert-triangle',
  plain: undefined,
};

function ResolutionMessageBlock({ data: { appearance, title, text } }: { data: Message }) {
  // A message without an appearance is drawn as `plain`, and so gets no icon.
  const type = appearance ?? 'plain';
  const color = getTextColorFromTheme(useTheme(), type);
  const icon = MESSAGE_ICONS[type];
  // The `!!` matters for an empty title or text: `'' && …` would put the empty string itself into
  // a View, where React Native doesn't take loose text.
  return (
    <Banner type={type}>
      <View className="flex-1 flex-row gap-sm">
        {icon && <Icon name={icon} size={18} color={color} style={{ marginTop: 2 }} />}
        <View className="flex-1 gap-2xs">
          {!!title && (
            <Text size="small" fontStyle="medium" color={color}>
              {title}
            </Text>
          )}
          {!!text && (
            <Markdown textSize="small" textColor={color}>
              {text}
            </Markdown>
          )}
        </View>
      </View>
    </Banner>
  );
}

/** A kind of block that was invented after this version of the app. */
function UnknownResolutionBlock() {
  return (
    <View className="items-center gap-sm rounded-md border border-dashed border-border-primary p-default">
      <QelText size="sm" color="secondary" className="text-center">
        Download the newest version of the app to view all recommended items.
      </QelText>
      <QelButton className="w-full" onPress={() => void openURL(getDownloadLinkForCurrentPlatform())}>
        Update app
      </QelButton>
    </View>
  );
}

const isWebAddress = (link: string) => /^https?:\/\//i.test(link);

/** One thing that may solve the problem. */
export function Block({ data, reason }: { data: ResolutionBlock; reason: string }) {
  function select({ __typename: type, text, linkTo }: Exclude<ResolutionBlock, Message>) {
    // Comes before the checks below, so a press is counted even when there is nothing to open.
    track(AnalyticsEventNames.RecommendedResolutionSelected, { reason, type, text });
    // Null, undefined and an empty string all stop here.
    if (!linkTo) return;
    // A button's link is handed to the app's navigation as it is. A link's must be a web address,
    // or the press does nothing more, and a failure to open it is swallowed.
    if (type === 'ResolutionButtonBlock') handleDeepLink(linkTo);
    else if (isWebAddress(linkTo)) openWithSystem(linkTo).catch(noop);
  }

  switch (data.__typename) {
    case 'ResolutionMessageBlock':
      return <ResolutionMessageBlock data={data} />;
    case 'ResolutionButtonBlock':
      return <QelButton onPress={() => select(data)}>{data.text}</QelButton>;
    case 'ResolutionLinkBlock':
      return (
        <QelPressable role="link" className="min-h-11 flex-row items-center gap-sm" onPress={() => select(data)}>
          <Icon name="external-link" size={16} color="content.link" />
          <QelText size="sm" color="link" className="flex-1">
            {data.text}
          </QelText>
        </QelPressable>
      );
    default:
      return <UnknownResolutionBlock />;
  }
}
