using System.Numerics;

namespace Eightfold;

/// <summary>Beside that, a stage shows how many of its arenas are left, and lets the player pause.</summary>
public sealed class ControlUIPVE : ControlUIModeBase
{
    /// <summary>One for each zone of the stage.</summary>
    [FromTemplate] private Image[] Pips { get; set; } = [];

    /// <summary>Points on once an arena is cleared.</summary>
    [FromTemplate] private SceneObject Ahead { get; set; } = null!;

    [FromTemplate] private SceneObject WarningBoss { get; set; } = null!;

    public void Pause() => Battle.PauseGame();

    protected override void OnCreated()
    {
        base.OnCreated();
        BattleSignals.Pause.Listen(this, static () => MainMenuCanvas.Open(MainMenuPanelType.SettingOnPlay));
        BattleSignals.BeginShowBoss.Listen(this, () => WarningBoss.ActiveSelf = Battle.IsBossAnnounced);
    }

    protected override void OnEveryFrame()
    {
        base.OnEveryFrame();
        Ahead.ActiveSelf = Battle.IsWayFree && Battle.Zones.Exists(static zone => zone.IsFinish) && Battle.Zones.Exists(static zone => !zone.IsFinish);
        Ahead.Transform.Parent!.LocalScale = new Vector3(Battle.WayOn, 1, 1);
    }

    protected override void OnNewSecond(int second)
    {
        for (var i = 0; i < Pips.Length; i++) ShowPip(i);
    }

    private void ShowPip(int index)
    {
        Pips[index].Object.ActiveSelf = index < Battle.Zones.Count;
        if (index >= Battle.Zones.Count) return;
        var zone = Battle.Zones[index];
        Pips[index].Color = zone.IsFinish ? Ink.Gold : zone.IsStarted ? Color.White : Ink.Faint;
    }
}
