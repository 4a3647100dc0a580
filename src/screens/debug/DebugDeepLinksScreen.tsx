import { useState } from 'react';
import { Screen } from '@/components/kit/layout/Screen';
import { SegwayLink } from '@/components/kit/lists/SegwayLink';
import { FlatList } from 'react-native';
import { handleDeepLink } from '@/navigation/links/handleDeepLink';
import { getRoutesByName } from '@/navigation/routeRegistry';
import { useNavigation } from '@/navigation/useNavigation';
import { PAGE_COLUMN } from '@/theme/pageColumn';
import { NAVIGATION_PATHS } from '@common/constants/navigation';

type Link = { name: string; path: string };

function listLinks(): Link[] {
  const links = [...getRoutesByName()].flatMap(([name, { path }]) => (path ? { name, path } : []));
  links.push({ name: 'Weekly Recap (via Dashboard)', path: NAVIGATION_PATHS.WEEKLY_RECAP });
  return links.sort((first, second) => (first.name < second.name ? -1 : 1));
}

export function DebugDeepLinksScreen() {
  const { dismissModal } = useNavigation();
  const [links] = useState(listLinks);

  function open({ path }: Link) {
    dismissModal();
    setTimeout(() => handleDeepLink(path));
  }

  return (
    <Screen>
      <FlatList
        data={links}
        keyExtractor={({ name }) => name}
        contentContainerStyle={[PAGE_COLUMN, { paddingTop: 30 }]}
        renderItem={({ item }) => (
          <SegwayLink
            title={item.name}
            subtitle={`/${item.path}`}
            subtitleStyle={{ opacity: 0.7 }}
            className="bg-background-primary"
            onPress={() => open(item)}
          />
        )}
      />
    </Screen>
  );
}
