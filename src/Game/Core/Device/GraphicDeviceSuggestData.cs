namespace Eightfold;

/// <summary>Minimum average frame rates for high and medium picture quality.</summary>
public sealed class GraphicDeviceSuggestData : SheetAsset<GraphicDeviceSuggestData>
{
    public float AverageFpsHighRequired { get; private set; }

    public float AverageFpsMediumRequired { get; private set; }

    protected override void LoadData(List<SheetRow> rows) => (AverageFpsHighRequired, AverageFpsMediumRequired) =
        (rows[0].Float("average_fps_high_required"), rows[0].Float("average_fps_medium_required"));
}
