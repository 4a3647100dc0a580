// What a device registration sends as `platform` and `platform_vendor`.
export const PLATFORM_PUSH = 'PUSH';
export const PLATFORM_EMAIL = 'EMAIL';
export const PLATFORM_VENDOR_APPLE = 'APPLE';
export const PLATFORM_VENDOR_GOOGLE = 'GOOGLE';
