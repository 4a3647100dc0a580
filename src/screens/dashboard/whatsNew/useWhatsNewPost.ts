import { DateTime } from 'luxon';
import { useDispatch, useSelector } from '@/state/hooks';
import { getFlag } from '@/state/flags/selectors';
import { setFlag } from '@/state/flags/slice';
import { getUserCreatedAt, getUserIsLoggedIn } from '@/state/user/selectors';
import { parseISODate } from '@common/lib/dates';
import type { WhatsNewPost } from './post';

interface Options {
  /** Names the dismissal, which holds on this device for everybody who signs in. */
  flag?: string;
  post?: WhatsNewPost;
}

/** The post, while it is to be shown. Without options there is none. */
export function useWhatsNewPost({ flag, post }: Options = {}) {
  const dispatch = useDispatch();
  const dismissalFlag = `has-dismissed-${flag}`;
  const isDismissed = useSelector(getFlag)(dismissalFlag);
  const isLoggedIn = useSelector(getUserIsLoggedIn);
  const joinedAt = useSelector(getUserCreatedAt);

  const hasEnded = !!post?.endDate && parseISODate(post.endDate) < DateTime.now();
  const hasJoinedLate = !!post?.maxJoinDate && !!joinedAt && joinedAt >= parseISODate(post.maxJoinDate);
  const setDismissed = (value: boolean) => void dispatch(setFlag({ flag: dismissalFlag, value }));

  return {
    post: isLoggedIn && !isDismissed && !hasEnded && !hasJoinedLate ? post : undefined,
    dismiss: () => setDismissed(true),
    reset: () => setDismissed(false),
  };
}
