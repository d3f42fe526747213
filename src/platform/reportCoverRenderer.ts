export interface ReportCoverRenderer {
  /** Nothing where covers can't be drawn: the shared link then shows the default cover. */
  render(request: { canvasId: string; model: unknown }): Promise<string | null>
}

export const reportCoverRenderer: ReportCoverRenderer = {
  render: async () => null,
}
