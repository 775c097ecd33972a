/*
 * Loads the battle log on first display and shows it from memory afterwards. Show sends the
 * request while no log is stored and returns without drawing. The answer arrives through
 * BattleLogLoaded, which stores the filtered, sorted list and calls Show again if the page is
 * active.
 */
namespace Eightfold;

/// <summary>Tab with the player's latest attacks and defences, newest first.</summary>
public sealed class BattleLogPage : ArenaPage
{
    private CellList<BattleLogRow> _rows = null!;
    /// <summary>
    /// Null means not loaded yet; an empty list means loaded without battles, which shows Empty
    /// instead of sending another request.
    /// </summary>
    private List<ArenaBattleRecord>? _battles;

    [FromTemplate] private Template RowTemplate { get; set; } = null!;
    [FromTemplate] private Transform Content { get; set; } = null!;
    /// <summary>Shown if there are no battles.</summary>
    [FromTemplate] private SceneObject Empty { get; set; } = null!;
    [FromTemplate] private ModuleWaitingData Waiting { get; set; } = null!;

    public override void Show()
    {
        if (DataAccountPlayer.PlayerArena is { } arena) arena.WasAttacked = false;
        if (_battles is null)
        {
            Waiting.ShowAndSend(answered => ArenaHandler.RequestBattleLog(TypeMode.PVPMode, answered));
            return;
        }
        Empty.ActiveSelf = _battles.Count == 0;
        // Each row gets the whole list, because it must find out which battle against its opponent
        // can be avenged.
        _rows.Show(_battles, (row, battle) => row.Show(battle, _battles));
    }

    protected override void OnCreated()
    {
        _rows = new CellList<BattleLogRow>(RowTemplate, Content);
        // Battles against deleted accounts can't be shown.
        ArenaSignals.BattleLogLoaded.Listen(this, answer =>
        {
            _battles = [.. answer.History.Battles
                .Where(battle => battle.OtherPlayerInfo is not null)
                .OrderByDescending(battle => battle.CreatedTime)];
            if (Object.IsActive) Show();
        });
    }
}
