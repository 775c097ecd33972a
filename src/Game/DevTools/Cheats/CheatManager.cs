using System.Numerics;
using System.Runtime.InteropServices;

namespace Eightfold;

/// <summary>
/// Cheats by tapping: in a game started for developers, a sequence of taps at the screen's edges toggles test mode. In
/// test mode, other sequences toggle single cheats. The sequences are defined in the template. F9 opens the cheat
/// board.
/// </summary>
public sealed class CheatManager : SceneComponent
{
    /// <summary>Width of the touch regions, and their distance from the screen's corners, as a fraction of the screen size.</summary>
    private const float EdgeFraction = 0.2f;

    private readonly List<TouchRegion> _currentSequence = [];
    private SceneObject? _deviceInfo;
    private int _matchedTapCount;

    /// <summary>Taps that toggle test mode. If empty, test mode can't be activated by taps.</summary>
    public TouchRegion[] TestModeSequence { get; set; } = [];

    /// <summary>Taps that toggle or run each cheat. No sequence may be the beginning of another one.</summary>
    public Dictionary<CheatType, TouchRegion[]> CheatSequences { get; } = [];

    public bool AreTapCheatsActive { get; private set; }

    /// <summary>Toggles tap cheats and test mode.</summary>
    public void ToggleTestMode()
    {
        // Tap cheats and test mode get the same state, even if test mode was activated elsewhere.
        GameManager.Instance.IsTestModeOn = AreTapCheatsActive = !AreTapCheatsActive;
        Toasts.Show($"Activate cheat mode: {AreTapCheatsActive}");
        ShowDeviceInfo();
    }

    /// <summary>Shows memory usage and device information in test mode.</summary>
    public void ShowDeviceInfo()
    {
        if (GameManager.Instance.IsTestModeOn && _deviceInfo == null) _deviceInfo = World.Assets.Template("ui/developer/device_info")!.Create(Transform);
    }

    protected override void OnEveryFrame()
    {
        if (!Cheats.IsDeveloperMode) return;
        if (World.Input.WentDown(Key.F9)) CheatBoard.Toggle();
        // Schedules the reminders that players get when they leave the game.
        if (GameManager.Instance.IsTestModeOn && !World.Input.IsTyping && World.Input.WentDown(Key.N)) NotificationsManager.Instance.ScheduleAll();
        if (CheatBoard.Instance is null && World.Input.Pointers is [{ WentUp: true } first, ..]) OnTap(RegionOf(first.Position / World.Painter.WindowSize));
    }

    private static TouchRegion RegionOf(Vector2 position) => (position.X, position.Y) switch
    {
        (<= EdgeFraction, >= EdgeFraction and <= 1 - EdgeFraction) => TouchRegion.Left,
        (>= 1 - EdgeFraction, >= EdgeFraction and <= 1 - EdgeFraction) => TouchRegion.Right,
        (>= EdgeFraction and <= 1 - EdgeFraction, <= EdgeFraction) => TouchRegion.Top,
        (>= EdgeFraction and <= 1 - EdgeFraction, >= 1 - EdgeFraction) => TouchRegion.Bottom,
        _ => TouchRegion.None,
    };

    private void OnTap(TouchRegion region)
    {
        if (AreTapCheatsActive) TryCheats(region);
        _matchedTapCount = _matchedTapCount < TestModeSequence.Length && TestModeSequence[_matchedTapCount] == region ? _matchedTapCount + 1 : 0;
        if (_matchedTapCount == 0 || _matchedTapCount < TestModeSequence.Length) return;
        _matchedTapCount = 0;
        ToggleTestMode();
    }

    private void TryCheats(TouchRegion region)
    {
        _currentSequence.Add(region);
        foreach (var (cheat, sequence) in CheatSequences)
        {
            if (!sequence.AsSpan().StartsWith(CollectionsMarshal.AsSpan(_currentSequence))) continue;
            if (sequence.Length > _currentSequence.Count) return;
            ToggleOrRunCheat(cheat);
            break;
        }
        // The sequence is complete, or doesn't match any cheat.
        _currentSequence.Clear();
    }

    private void ToggleOrRunCheat(CheatType cheat)
    {
        var cheats = GameManager.Instance.Cheats;
        switch (cheat)
        {
            case CheatType.EnemyTakeNoDamage: cheats.AreEnemiesInvulnerable =
                !cheats.AreEnemiesInvulnerable; ShowState("enemy take no damage", cheats.AreEnemiesInvulnerable); break;
            case CheatType.PlayerTakeNoDamage: cheats.IsHeroInvulnerable =
                !cheats.IsHeroInvulnerable; ShowState("player take no damage", cheats.IsHeroInvulnerable); break;
            case CheatType.SkillNoCooldown: cheats.HasNoCooldowns =
                !cheats.HasNoCooldowns; ShowState("skill no cooldown", cheats.HasNoCooldowns); break;
            case CheatType.WinStage: EndBattle(isWin: true); break;
            case CheatType.LoseStage: EndBattle(isWin: false); break;
        }
    }

    private static void EndBattle(bool isWin)
    {
        Toasts.Show(isWin ? "Cheat win stage" : "Cheat lose stage");
        CheatCommands.EndBattle(isWin);
    }

    private static void ShowState(string cheat, bool isOn) => Toasts.Show($"Cheat {cheat}: {isOn}");
}

/// <summary>Screen edge that was tapped. The middle and the corners count as none.</summary>
public enum TouchRegion { Left, Right, Top, Bottom, None }

public enum CheatType { EnemyTakeNoDamage, PlayerTakeNoDamage, SkillNoCooldown, WinStage, LoseStage }
