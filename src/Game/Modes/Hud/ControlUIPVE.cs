using System.Numerics;

namespace Eightfold;

/// <summary>HUD of a stage. Also shows the cleared arenas, the direction to the next one, a boss warning and the pause button.</summary>
public sealed class ControlUIPVE : ControlUIModeBase
{
    /// <summary>Progress dots, one for each arena of the stage.</summary>
    [FromTemplate] private Image[] ArenaDots { get; set; } = [];

    /// <summary>Arrow towards the next arena, once the current one is cleared.</summary>
    [FromTemplate] private SceneObject NextArenaArrow { get; set; } = null!;

    [FromTemplate] private SceneObject BossWarning { get; set; } = null!;

    public void Pause() => Battle.PauseGame();

    protected override void OnCreated()
    {
        base.OnCreated();
        BattleSignals.PauseRequested.Listen(this, static () => MainMenuCanvas.Open(PanelType.BattleSettings));
        BattleSignals.BossArenaApproached.Listen(this, () => BossWarning.ActiveSelf = Battle.HasBossWarning);
    }

    protected override void OnEveryFrame()
    {
        base.OnEveryFrame();
        NextArenaArrow.ActiveSelf = Battle.AreEnteredArenasCleared && Battle.Arenas.Exists(static arena => arena.IsCleared)
            && Battle.Arenas.Exists(static arena => !arena.IsCleared);
        NextArenaArrow.Transform.Parent!.LocalScale = new Vector3(Battle.DirectionToNextArena, 1, 1);
    }

    protected override void OnNewSecond(int second)
    {
        for (var i = 0; i < ArenaDots.Length; i++) ShowArenaDot(i);
    }

    private void ShowArenaDot(int index)
    {
        ArenaDots[index].Object.ActiveSelf = index < Battle.Arenas.Count;
        if (index >= Battle.Arenas.Count) return;
        var arena = Battle.Arenas[index];
        ArenaDots[index].Color = arena.IsCleared ? TextColors.Gold : arena.IsStarted ? Color.White : TextColors.Muted;
    }
}
