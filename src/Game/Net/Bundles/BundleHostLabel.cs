namespace Eightfold;

/// <summary>Debug label that shows the host of the download until it is complete.</summary>
public sealed class BundleHostLabel : SceneComponent
{
    [FromTemplate] private Text Label { get; set; } = null!;

    protected override void OnEveryFrame()
    {
        var content = AssetBundleController.Instance;
        Label.Content = content.IsReady ? "" : content.UsesMainHost ? "Download from DO :False" : "Download from DO :True";
    }
}
