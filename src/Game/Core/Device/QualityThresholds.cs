namespace Eightfold;

/// <summary>Minimum average frame rates for high and medium picture quality.</summary>
public sealed class QualityThresholds : SheetAsset<QualityThresholds>
{
    public float MinFpsForHigh { get; private set; }

    public float MinFpsForMedium { get; private set; }

    protected override void LoadData(List<SheetRow> rows) => (MinFpsForHigh, MinFpsForMedium) =
        (rows[0].Float("average_fps_high_required"), rows[0].Float("average_fps_medium_required"));
}
