using System.Numerics;

namespace Eightfold;

/// <summary>
/// Maze of love: the player opens cards with keys. With each card, two lovers come closer to each other. When they
/// meet, the player gets the reward that he has chosen as his wish.
/// </summary>
public sealed class MazeBlock : EventBlock
{
    private const int Columns = 4;
    private const float SecondsToStep = 0.36f, SecondsBetween = 0.04f;

    private readonly HashSet<int> _open = [];
    private CellList<ModuleItemRewardMazeLove> _cards = null!;
    private LiveEvent _live = null!;
    private int _round = -1;

    /// <summary>Distance between the centres of neighbouring cards.</summary>
    public float Step { get; set; }

    /// <summary>Distance of the lovers from the point where they meet: X at the start of a round, Y at its end.</summary>
    public Vector2 Distance { get; set; }

    [FromTemplate] private Template CardTemplate { get; set; } = null!;
    [FromTemplate] private Transform Cards { get; set; } = null!;
    [FromTemplate] private Text Round { get; set; } = null!;
    [FromTemplate] private Text Missing { get; set; } = null!;
    [FromTemplate] private ModuleItemReward Wish { get; set; } = null!;

    /// <summary>Placeholder until the player has chosen a wish.</summary>
    [FromTemplate] private SceneObject NoWish { get; set; } = null!;
    [FromTemplate] private UiTransform She { get; set; } = null!;
    [FromTemplate] private UiTransform He { get; set; } = null!;
    [FromTemplate] private PriceButton WishButton { get; set; } = null!;
    [FromTemplate] private Text Keys { get; set; } = null!;

    /// <summary>Shows the probabilities of the rewards under the cards. Called by the template.</summary>
    public void ShowChances()
    {
        if (_live.Now?.Get(Loaders.MazeRewardData) is { } cards)
            MainMenuCanvas.Open<ModuleUIGachaRate>(MainMenuPanelType.GachaRate)?.Init(cards.Content.Chances);
    }

    /// <summary>Called by the template.</summary>
    public void BuyKeys() => MainMenuCanvas.Open<ModuleUIPopupBuyKey>(MainMenuPanelType.PopupInputKeyOfLove)?.Show();

    internal override void Show(LiveEvent live, object standing, EventContext now)
    {
        var maze = (PlayerEventValentineMazeOfLove)standing;
        var (open, rounds, isOver) = (maze.ValentineCardOpenData.RewardOpened, PlayerEventValentineMazeOfLove.RoundsOf(now), maze.IsOver(now));
        var needed = Math.Max(1, now.Get(Loaders.EventValentineMazeConfigData)!.Content.NumberCard);
        _live = live;
        ShowCards(open, now, isNew: _round != maze.GetReachedRound());
        _round = maze.GetReachedRound();
        Round.Content = $"{"event_valentine_maze_round".Localize()} {Math.Min(_round + 1, rounds)}";
        var missing = isOver ? 0 : Math.Max(0, needed - open.Count);
        Missing.Content = isOver ? "maze_over".Localize() : missing == 0 ? "maze_met".Localize() : UtilityGame.Format("maze_missing".Localize(), missing);
        var wish = PlayerEventValentineMazeOfLove.AllWishes(now).FirstOrDefault(wish => wish.Id == maze.GetWishCardSelected());
        (Wish.Object.ActiveSelf, NoWish.ActiveSelf) = (wish is not null, wish is null && !isOver);
        if (wish is not null) Wish.InitData(DataAccountPlayer.Own.ReplaceOwned(wish.Rewards[0]), "{0}", isClaimed: false);
        var isReady = maze.BigReward(now) is not null;
        WishButton.Object.ActiveSelf = !isOver;
        WishButton.Show((isReady ? "claim" : wish is null ? "maze_wish" : "maze_other_wish").Localize(), null, isOn: true, isGold: isReady || wish is null);
        Keys.Content = $"{DataAccountPlayer.Own.Info.GetMoney(MoneyType.ValentineKeyOfLove)}";
        Approach((float)missing / needed);
    }

    protected override void OnCreated()
    {
        _cards = new CellList<ModuleItemRewardMazeLove>(CardTemplate, Cards, card => card.Pressed = cell => EventGames.OpenCard(cell, answer =>
        {
            if (_live.Now?.Get(Loaders.MazeRewardData)?.Content.Slots.Find(slot => slot.Id == answer.Id) is { } found)
            {
                _open.Add(cell);
                card.Turn(found.Reward);
            }
            RewardLists.ShowToastRewards(answer.FullReward);
            ShopSignals.Changed.Post();
        }));
        for (var i = 0; i < PlayerEventValentineMazeOfLove.CardCount; i++)
        {
            _cards.Show(i).CellId = i;
            _cards.Cells[i].Rect.AnchoredPosition = new Vector2(i % Columns - (Columns - 1) / 2f, (Columns - 1) / 2f - i / Columns) * Step;
        }
        WishButton.Clicked.Add(_ =>
        {
            if (_live is not { Now: { } now, Standing: { } standing }) return;
            if (_live.Claims[0].ReadySteps(standing, now).FirstOrDefault() is { } great) GameEventHandler.Claim(_live, _live.Claims[0], great);
            else MainMenuCanvas.Open<ModuleUIPopupSelectBigReward>(MainMenuPanelType.MazeOfLoveSelectBigReward)?.Show();
        });
    }

    /// <param name="isNew">Whether a new round has begun. The cards are then turned face down in a wave.</param>
    private void ShowCards(Dictionary<int, int> open, EventContext now, bool isNew)
    {
        if (isNew) _open.Clear();
        for (var i = 0; i < _cards.Cells.Count; i++)
        {
            var card = _cards.Cells[i];
            if (isNew)
            {
                card.Close();
                if (_round >= 0) card.Transform.ScaleTo(card.Transform.LocalScale, 0.2f).From(new Vector3(0, 1, 1)).Delay(i * SecondsBetween).InRealTime();
            }
            if (open.TryGetValue(i, out var id) && _open.Add(i) && now.Get(Loaders.MazeRewardData)?.Content.Slots.Find(slot => slot.Id == id) is { } found)
                card.ShowOpen(found.Reward);
        }
    }

    /// <summary>Moves the lovers towards each other.</summary>
    /// <param name="share">Fraction of the cards that still have to be opened.</param>
    private void Approach(float share)
    {
        var distance = float.Lerp(Distance.Y, Distance.X, share);
        foreach (var (lover, side) in ((UiTransform, int)[])[(She, -1), (He, 1)])
        {
            var place = new Vector2(side * distance, lover.AnchoredPosition.Y);
            if (lover.AnchoredPosition == place) continue;
            if (IsActive && lover.AnchoredPosition.X != 0) lover.SlideTo(place, SecondsToStep).InRealTime();
            else lover.AnchoredPosition = place;
        }
    }
}
