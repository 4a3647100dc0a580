/*
 * Lets the user search for a photo and hands the chosen one to the caller. The typed text is
 * trimmed and debounced before it reaches useUnsplashPhotos, whose loading state switches between
 * the spinner and the grid. A press passes the photo on, closes the modal and then reports the
 * download.
 */
import { useState } from 'react';
import { Empty } from '@/components/kit/feedback/Empty';
import { LoadingArea } from '@/components/kit/feedback/LoadingArea';
import { Screen } from '@/components/kit/layout/Screen';
import { GridList } from '@/components/kit/lists/GridList';
import { SearchHeader } from '@/components/kit/lists/SearchHeader';
import { Image } from '@/components/kit/media/Image';
import { QelPressable } from '@/components/qel/QelPressable';
import { QelText } from '@/components/qel/QelText';
import { logAPIError } from '@/lib/errors/reporting';
import { useDebounce } from '@/lib/hooks/useDebounce';
import { useNavigation } from '@/navigation/useNavigation';
import { spacePx } from '@/theme/tokens';
import { unsplash, type Photo } from './photoService';
import { useUnsplashPhotos } from './useUnsplashPhotos';

/**
 * Each key press restarts this wait, so quick typing leads to one request and not one per letter.
 */
const SEARCH_DELAY_MS = 300;

/** Picks one of the photo service's pictures. */
export function UnsplashImagePickerScreen({ onSelectPhoto }: { onSelectPhoto: (photo: Photo) => void }) {
  const { dismissModal } = useNavigation();
  const [search, setSearch] = useState('');
  // Trimming comes before the delay, so "sea " after "sea" is the same value and starts no new
  // search. Blank text becomes an empty query, which lists photos without a search.
  const { photos, loading } = useUnsplashPhotos(useDebounce(search.trim(), SEARCH_DELAY_MS));

  function choose(photo: Photo) {
    onSelectPhoto(photo);
    dismissModal();
    // Not awaited: the choice already stands and the modal is closing, so a failed report is
    // merely logged.
    unsplash.trackDownload(photo).catch(logAPIError);
  }

  return (
    <Screen>
      <SearchHeader value={search} onChangeText={setSearch} />
      {loading ? (
        <LoadingArea />
      ) : (
        <GridList
          data={photos}
          numColumns={2}
          keyboardShouldPersistTaps="handled"
          contentContainerStyle={{ paddingTop: spacePx.xl }}
          renderItem={({ item: photo }) => (
            <QelPressable aria-label={`Choose ${photo.id.replaceAll('-', ' ')}`} onPress={() => choose(photo)}>
              <Image source={{ uri: photo.urls.small }} className="aspect-square w-full rounded-md" />
              <QelText size="xs" color="secondary" numberOfLines={1} className="mt-2.5">
                {photo.user.name}
              </QelText>
            </QelPressable>
          )}
          ListEmptyComponent={
            <Empty icon="search" title="No images found" subtitle="Try searching for something else." />
          }
        />
      )}
    </Screen>
  );
}
