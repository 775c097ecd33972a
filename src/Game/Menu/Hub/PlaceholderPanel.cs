namespace Eightfold;

/// <summary>Shown in place of a panel that has no template yet.</summary>
public sealed class PlaceholderPanel : AnimatedPanel
{
    protected override void OnShow()
    {
        Log.Info($"there is no panel {WindowType} yet");
        // The missing panel would have covered the screen, so the scenery may be hidden.
        if (HubScene.Instance is { } hub) hub.Scenery.ActiveSelf = true;
    }
}
