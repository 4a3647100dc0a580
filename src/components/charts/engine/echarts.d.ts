// The engine's single parts have no types of their own: loading one registers it.
declare module 'echarts/lib/chart/*';
declare module 'echarts/lib/component/*';
