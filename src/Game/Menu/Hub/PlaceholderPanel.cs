namespace Eightfold;

/// <summary>Stands for a panel that isn't built yet: asks for patience, and closes.</summary>
public sealed class PlaceholderPanel : AnimatorUGUIPanel
{
    protected override void OnShow()
    {
        Log.Info($"there is no panel {WindowType} yet");
        // It covers nothing, whatever it stands for.
        if (SceneDemo.Instance is { } hub) hub.BackGroundScene.ActiveSelf = true;
    }
}
