using System.Numerics;
using System.Runtime.InteropServices;

namespace Eightfold;

/// <summary>
/// What developers can do without a look: in a game that was started for them, taps at the edges of the screen, in the order
/// that its template names, switch test mode on, and others then work single cheats. F9 opens the board.
/// </summary>
public sealed class CheatManager : SceneComponent
{
    /// <summary>How broad the edges are, and how far from the corners they begin, as a share of the screen.</summary>
    private const float Edge = 0.2f;

    private readonly List<TouchRegion> _currentSequence = [];
    private SceneObject? _deviceInfo;
    private int _matched;

    /// <summary>Switches test mode over. Without one it stays off.</summary>
    public TouchRegion[] CheatBoardSequence { get; set; } = [];

    /// <summary>None begins with another one.</summary>
    public Dictionary<CheatType, TouchRegion[]> CheatSequences { get; } = [];

    public bool IsCheatBoardActivated { get; private set; }

    /// <summary>Switches the board and test mode over.</summary>
    public void ActivateCheatMode()
    {
        // Together, whoever else has switched test mode on.
        GameManager.Instance.IsTest = IsCheatBoardActivated = !IsCheatBoardActivated;
        AndroidUtils.ShowToast($"Activate cheat mode: {IsCheatBoardActivated}");
        CreateDeviceInfo();
    }

    /// <summary>Shows in test mode what the game costs the machine.</summary>
    public void CreateDeviceInfo()
    {
        if (GameManager.Instance.IsTest && _deviceInfo == null) _deviceInfo = World.Assets.Template("ui/developer/device_info")!.Create(Transform);
    }

    protected override void OnEveryFrame()
    {
        if (!Cheats.IsForDevelopers) return;
        if (World.Input.WentDown(Key.F9)) CheatBoard.OpenOrClose();
        // They needn't leave the game to see what it would remind them of.
        if (GameManager.Instance.IsTest && !World.Input.IsTyping && World.Input.WentDown(Key.N)) NotificationsManager.Instance.PushAllNotification();
        if (CheatBoard.Instance is null && World.Input.Pointers is [{ WentUp: true } first, ..]) Touch(RegionOf(first.Position / World.Painter.Size));
    }

    private static TouchRegion RegionOf(Vector2 share) => (share.X, share.Y) switch
    {
        (<= Edge, >= Edge and <= 1 - Edge) => TouchRegion.Left,
        (>= 1 - Edge, >= Edge and <= 1 - Edge) => TouchRegion.Right,
        (>= Edge and <= 1 - Edge, <= Edge) => TouchRegion.Top,
        (>= Edge and <= 1 - Edge, >= 1 - Edge) => TouchRegion.Bottom,
        _ => TouchRegion.None,
    };

    private void Touch(TouchRegion region)
    {
        if (IsCheatBoardActivated) TryCheats(region);
        _matched = _matched < CheatBoardSequence.Length && CheatBoardSequence[_matched] == region ? _matched + 1 : 0;
        if (_matched == 0 || _matched < CheatBoardSequence.Length) return;
        _matched = 0;
        ActivateCheatMode();
    }

    private void TryCheats(TouchRegion region)
    {
        _currentSequence.Add(region);
        foreach (var (cheat, sequence) in CheatSequences)
        {
            if (!sequence.AsSpan().StartsWith(CollectionsMarshal.AsSpan(_currentSequence))) continue;
            if (sequence.Length > _currentSequence.Count) return;
            Activate(cheat);
            break;
        }
        // Done, or on the way to none of them.
        _currentSequence.Clear();
    }

    private void Activate(CheatType cheat)
    {
        var cheats = GameManager.Instance.Cheats;
        switch (cheat)
        {
            case CheatType.EnemyTakeNoDamage: cheats.IsCheatEnemyTakeNoDamage =
                !cheats.IsCheatEnemyTakeNoDamage; Tell("enemy take no damage", cheats.IsCheatEnemyTakeNoDamage); break;
            case CheatType.PlayerTakeNoDamage: cheats.IsCheatPlayerTakeNoDamage =
                !cheats.IsCheatPlayerTakeNoDamage; Tell("player take no damage", cheats.IsCheatPlayerTakeNoDamage); break;
            case CheatType.SkillNoCooldown: cheats.IsCheatSkillNoCooldown =
                !cheats.IsCheatSkillNoCooldown; Tell("skill no cooldown", cheats.IsCheatSkillNoCooldown); break;
            case CheatType.WinStage: EndBattle(isWin: true); break;
            case CheatType.LoseStage: EndBattle(isWin: false); break;
        }
    }

    private static void EndBattle(bool isWin)
    {
        AndroidUtils.ShowToast(isWin ? "Cheat win stage" : "Cheat lose stage");
        BoardLines.End(isWin);
    }

    private static void Tell(string cheat, bool isOn) => AndroidUtils.ShowToast($"Cheat {cheat}: {isOn}");
}

/// <summary>Where the screen was tapped; its middle and its corners are none.</summary>
public enum TouchRegion { Left, Right, Top, Bottom, None }

public enum CheatType { EnemyTakeNoDamage, PlayerTakeNoDamage, SkillNoCooldown, WinStage, LoseStage }
