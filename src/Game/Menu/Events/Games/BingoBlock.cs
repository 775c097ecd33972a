using System.Globalization;
using System.Numerics;

namespace Eightfold;

/// <summary>A board of nine quests, and what its lines and all of it bring.</summary>
public sealed class BingoBlock : EventBlock
{
    private const int Columns = 3;
    private const float SecondsBetween = 0.25f, Stirring = 9;

    private readonly HashSet<int> _lit = [];
    private CellList<BingoCell> _cells = null!;
    private CellList<BingoLine> _lines = null!;
    private LiveEvent _live = null!;

    /// <summary>From the middle of a cell to that of the next one.</summary>
    public Vector2 Step { get; set; }

    /// <summary>Where the reward of each line stands, from the middle of the board: the first for all of it, then in the order of their ids.</summary>
    public List<Vector2> Places { get; set; } = [];

    /// <summary>Above what there is for all of it.</summary>
    [TextKey] public string GreatReward { get; set; } = "all_bingo_reward";

    [FromTemplate] private Template CellTemplate { get; set; } = null!;
    [FromTemplate] private Template LineTemplate { get; set; } = null!;
    [FromTemplate] private Transform Board { get; set; } = null!;
    [FromTemplate] private Transform Lines { get; set; } = null!;
    [FromTemplate] private Text Count { get; set; } = null!;

    /// <summary>What there is for all of it, as large as life. It stirs with each quest that was done.</summary>
    [FromTemplate] private Image? Treasure { get; set; }

    internal override void Show(LiveEvent live, object standing, EventContext now)
    {
        var (claim, board, news) = ((BingoClaim)live.Claims[0], (IBingoBoard)standing, 0);
        var isWhole = Enumerable.Range(0, BingoLines.CellCount).All(cell => board[cell] is { IsDone: true });
        _live = live;
        for (var i = 0; i < BingoLines.CellCount; i++)
        {
            var cell = _cells.Show(i);
            if (board[i] is not { } quest)
            {
                cell.Object.ActiveSelf = false;
                continue;
            }
            cell.Rect.AnchoredPosition = new Vector2(i % Columns - 1, 1 - i / Columns) * Step;
            cell.Show(i, claim.TextOf(quest, now), quest, isWhole);
            // What was done since the last visit lights up, one after the other.
            if (quest.IsDone && _lit.Add(i)) cell.LightUp(SecondsBetween * ++news);
        }
        _lines.Show([.. claim.Steps(now).Take(Places.Count).Index()], (line, step) =>
        {
            line.Rect.AnchoredPosition = Places[step.Index];
            line.Show(step.Item, claim.StateOf(standing, step.Item, now), claim.CellsOf(step.Item, now), board, isAll: step.Index == 0);
        });
        if (Treasure.OrNull() is { } treasure && claim.Steps(now) is [{ Rewards: [var great, ..] }, ..])
        {
            treasure.Sprite = IconHelper.GetSpriteResource(great)?.Enlarged(4);
            if (news > 0) treasure.Transform.TurnTo(Vector3.Zero, SecondsBetween).From(new Vector3(0, 0, Stirring)).Ease(Ease.OutBack).Loop(news).InRealTime();
        }
        Count.Content = UtilityGame.Format("so_many_of".Localize(),
            Enumerable.Range(0, BingoLines.CellCount).Count(cell => board[cell] is { IsDone: true }).ToString(CultureInfo.InvariantCulture),
            BingoLines.CellCount);
    }

    protected override void OnCreated()
    {
        _cells = new CellList<BingoCell>(CellTemplate, Board);
        _lines = new CellList<BingoLine>(LineTemplate, Lines,
            line => (line.Claimed, line.Looked) = (step => Claim(line, step), (reward, step) => Look(line, reward, step)));
    }

    private void Claim(BingoLine line, IEventStep step)
    {
        if (line == _lines.Cells[0]) ShowGreatReward(step, canClaim: true);
        else Claim(step);
    }

    private void Look(BingoLine line, ModuleItemReward reward, IEventStep step)
    {
        if (line == _lines.Cells[0]) ShowGreatReward(step, canClaim: false);
        else RewardDetails.OnClickReward(reward);
    }

    private void ShowGreatReward(IEventStep step, bool canClaim)
    {
        if (MainMenuCanvas.Open<ModuleUIBigReward>(MainMenuPanelType.BigReward) is not { } popup) return;
        popup.OnClickClaimButton = () => Claim(step);
        if (canClaim) popup.Show(canClaim, step.Rewards, GreatReward);
        else popup.ShowOff(Inside(step.Rewards), GreatReward);
    }

    /// <summary>Of an egg, all that can hatch.</summary>
    private static IReadOnlyList<Resource> Inside(IReadOnlyList<Resource> rewards) =>
        rewards is [{ Type: TypeResources.PetEgg } egg, ..] ? ItemHelper.PetsIn(ItemRecords.Find(egg.Type, egg.Id)!) : rewards;

    /// <summary>Its light runs along the line before the reward comes.</summary>
    private void Claim(IEventStep step)
    {
        if (_live.Now is not { } now) return;
        var cells = ((BingoClaim)_live.Claims[0]).CellsOf(step, now);
        foreach (var (order, cell) in cells.Index()) _cells.Cells[cell].Flash(order * 0.2f / cells.Count);
        SoundManager.Instance.PlayAudioFile(World.Assets.Get<SoundClip>("event/line"));
        GameEventHandler.Claim(_live, _live.Claims[0], step);
    }
}
