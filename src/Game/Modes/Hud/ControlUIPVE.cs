using System.Numerics;

namespace Eightfold;

/// <summary>HUD of a stage. Also shows the cleared arenas, the direction to the next one, a boss warning and the pause button.</summary>
public sealed class ControlUIPVE : ControlUIModeBase
{
    /// <summary>Progress dots, one for each arena of the stage.</summary>
    [FromTemplate] private Image[] ArenaDots { get; set; } = [];

    /// <summary>Arrow towards the next arena, once the current one is cleared.</summary>
    [FromTemplate] private SceneObject NextArenaArrow { get; set; } = null!;

    [FromTemplate] private SceneObject WarningBoss { get; set; } = null!;

    public void Pause() => Battle.PauseGame();

    protected override void OnCreated()
    {
        base.OnCreated();
        BattleSignals.Pause.Listen(this, static () => MainMenuCanvas.Open(MainMenuPanelType.SettingOnPlay));
        BattleSignals.BeginShowBoss.Listen(this, () => WarningBoss.ActiveSelf = Battle.HasBossWarning);
    }

    protected override void OnEveryFrame()
    {
        base.OnEveryFrame();
        NextArenaArrow.ActiveSelf = Battle.AreEnteredArenasCleared && Battle.Zones.Exists(static zone => zone.IsFinish)
            && Battle.Zones.Exists(static zone => !zone.IsFinish);
        NextArenaArrow.Transform.Parent!.LocalScale = new Vector3(Battle.DirectionToNextArena, 1, 1);
    }

    protected override void OnNewSecond(int second)
    {
        for (var i = 0; i < ArenaDots.Length; i++) ShowArenaDot(i);
    }

    private void ShowArenaDot(int index)
    {
        ArenaDots[index].Object.ActiveSelf = index < Battle.Zones.Count;
        if (index >= Battle.Zones.Count) return;
        var zone = Battle.Zones[index];
        ArenaDots[index].Color = zone.IsFinish ? TextColors.Gold : zone.IsStarted ? Color.White : TextColors.Muted;
    }
}
