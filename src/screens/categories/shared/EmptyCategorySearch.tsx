/*
 * Tells the person that no category matches, quoting the search text as it was given.
 */
import { Empty } from '@/components/kit/feedback/Empty';

export function EmptyCategorySearch({ search }: { search: string }) {
  return (
    <Empty
      icon="search"
      title="No categories found"
      subtitle={`We couldn't find any categories matching your search of "${search}".`}
    />
  );
}
