/*
 * Draws a link in an assistant's message as a card with an icon, a title and an optional
 * description. The icon is derived from the url alone, and a press hands that same url to the deep
 * link handler.
 */
import { View } from 'react-native';
import { Icon, type IconName } from '@/components/kit/media/Icon';
import { MaskedView } from '@/components/kit/layout/MaskedView';
import { QelPressable } from '@/components/qel/QelPressable';
import { QelText } from '@/components/qel/QelText';
import { handleDeepLink } from '@/navigation/links/handleDeepLink';
import { TAB_INFO } from '@/navigation/tabs';
import { makeBlockRenderer } from '../components/BlockRenderer';
import { AppLinkBlock } from './blockDefinitions';
import { MessageCard } from './MessageCard';

/** The icon of the tab that the link leads to, by the first part of its path. */
function getAppLinkIcon(url: string): IconName {
  const [, segment] = url.replace(/^https?:\/\//, '').split('/');
  // A url that ends at its host has no segment, or an empty one after a closing slash. The check
  // keeps the empty one from matching, since the path of any tab would start with "/".
  const tab = segment && Object.values(TAB_INFO).find(({ path }) => path.startsWith(`/${segment}`));
  return tab ? tab.icon : 'link';
}

/**
 * An empty description is left out entirely, so the title then stands alone beside the icon.
 */
export const AppLinkRenderer = makeBlockRenderer(AppLinkBlock)(function AppLink({ data: { url, title, description } }) {
  return (
    <MessageCard>
      <QelPressable
        role="link"
        onPress={() => handleDeepLink(url)}
        className="min-h-16 flex-row items-center gap-sm px-default py-sm active:bg-background-primary-hover web:hover:bg-background-primary-hover"
      >
        <View className="size-10 items-center justify-center rounded-round bg-background-secondary">
          <Icon name={getAppLinkIcon(url)} size={16} color="content.secondary" />
        </View>
        <MaskedView className="flex-1 gap-3xs">
          <QelText size="sm" weight="medium">
            {title}
          </QelText>
          {description !== '' && (
            <QelText size="xs" color="link">
              {description}
            </QelText>
          )}
        </MaskedView>
        <Icon name="arrow-right" size={20} color="content.secondary" />
      </QelPressable>
    </MessageCard>
  );
});
