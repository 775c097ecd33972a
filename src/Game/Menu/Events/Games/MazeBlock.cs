using System.Numerics;

namespace Eightfold;

/// <summary>
/// Maze of love: the player opens cards with keys. With each card, two lovers come closer to each other. When they
/// meet, the player gets the selected main reward.
/// </summary>
public sealed class MazeBlock : EventBlock
{
    private const int ColumnCount = 4;
    private const float LoverMoveSeconds = 0.36f, FlipIntervalSeconds = 0.04f;

    private readonly HashSet<int> _openCardIndices = [];
    private CellList<ModuleItemRewardMazeLove> _cards = null!;
    private LiveEvent _liveEvent = null!;

    /// <summary>Number of completed rounds when the cards were last shown; -1 before that.</summary>
    private int _completedRounds = -1;

    /// <summary>Distance between the centres of neighbouring cards.</summary>
    public float CardSpacing { get; set; }

    /// <summary>Distance of the lovers from the point where they meet: X at the start of a round, Y at its end.</summary>
    public Vector2 LoverDistances { get; set; }

    [FromTemplate] private Template CardTemplate { get; set; } = null!;
    [FromTemplate] private Transform Cards { get; set; } = null!;
    [FromTemplate] private Text Round { get; set; } = null!;

    /// <summary>Number of cards that the player still has to open until the lovers meet.</summary>
    [FromTemplate] private Text MissingCards { get; set; } = null!;

    /// <summary>Selected main reward.</summary>
    [FromTemplate] private ModuleItemReward MainReward { get; set; } = null!;

    /// <summary>Placeholder until the player has selected a main reward.</summary>
    [FromTemplate] private SceneObject MainRewardPlaceholder { get; set; } = null!;
    [FromTemplate] private UiTransform LeftLover { get; set; } = null!;
    [FromTemplate] private UiTransform RightLover { get; set; } = null!;

    /// <summary>Opens the selection of the main reward, or claims it when the lovers have met.</summary>
    [FromTemplate] private PriceButton MainRewardButton { get; set; } = null!;
    [FromTemplate] private Text KeyCount { get; set; } = null!;

    /// <summary>Shows the probabilities of the rewards under the cards. Called by the template.</summary>
    public void ShowChances()
    {
        if (_liveEvent.ActiveContext?.Get(AssetPaths.MazeRewardData) is { } cards)
            MainMenuCanvas.Open<ModuleUIGachaRate>(PanelType.ChestChances)?.Init(cards.Content.Chances);
    }

    /// <summary>Called by the template.</summary>
    public void BuyKeys() => MainMenuCanvas.Open<ModuleUIPopupBuyKey>(PanelType.BuyKeysOfLovePopup)?.Show();

    internal override void Show(LiveEvent liveEvent, object progress, EventContext context)
    {
        var maze = (PlayerEventValentineMazeOfLove)progress;
        var openedRewards = maze.MazeProgress.OpenedRewardIds;
        var roundCount = PlayerEventValentineMazeOfLove.CountRounds(context);
        var isOver = maze.IsCompleted(context);
        var requiredCards = Math.Max(1, context.Get(AssetPaths.MazeRules)!.Content.CardsPerRound);
        _liveEvent = liveEvent;
        ShowCards(openedRewards, context, isNewRound: _completedRounds != maze.GetCompletedRounds());
        _completedRounds = maze.GetCompletedRounds();
        Round.Content = $"{"event_valentine_maze_round".Localize()} {Math.Min(_completedRounds + 1, roundCount)}";
        var missingCards = isOver ? 0 : Math.Max(0, requiredCards - openedRewards.Count);
        MissingCards.Content = isOver ? "maze_over".Localize() : missingCards == 0 ? "maze_met".Localize()
            : UtilityGame.Format("maze_missing".Localize(), missingCards);
        var mainReward = PlayerEventValentineMazeOfLove.AllMainRewards(context).FirstOrDefault(mainReward => mainReward.Id == maze.GetSelectedMainRewardId());
        (MainReward.Object.ActiveSelf, MainRewardPlaceholder.ActiveSelf) = (mainReward is not null, mainReward is null && !isOver);
        if (mainReward is not null) MainReward.InitData(DataAccountPlayer.Account.ReplaceDuplicateCostume(mainReward.Rewards[0]), "{0}", isClaimed: false);
        var isReady = maze.MainReward(context) is not null;
        MainRewardButton.Object.ActiveSelf = !isOver;
        MainRewardButton.Show((isReady ? "claim" : mainReward is null ? "maze_wish" : "maze_other_wish").Localize(), null, isEnabled: true,
            isGold: isReady || mainReward is null);
        KeyCount.Content = $"{DataAccountPlayer.Account.Info.GetMoney(MoneyType.ValentineKeyOfLove)}";
        MoveLovers((float)missingCards / requiredCards);
    }

    protected override void OnCreated()
    {
        _cards = new CellList<ModuleItemRewardMazeLove>(CardTemplate, Cards, card => card.Pressed = cardIndex => EventMinigames.OpenCard(cardIndex, answer =>
        {
            if (_liveEvent.ActiveContext?.Get(AssetPaths.MazeRewardData)?.Content.Slots.Find(slot => slot.Id == answer.RewardId) is { } found)
            {
                _openCardIndices.Add(cardIndex);
                card.TurnOver(found.Reward);
            }
            RewardHelper.ShowToastRewards(answer.FullReward);
            ShopSignals.Changed.Post();
        }));
        for (var i = 0; i < PlayerEventValentineMazeOfLove.CardCount; i++)
        {
            _cards.ActivateCell(i).CellId = i;
            _cards.Cells[i].Rect.AnchoredPosition =
                new Vector2(i % ColumnCount - (ColumnCount - 1) / 2f, (ColumnCount - 1) / 2f - i / ColumnCount) * CardSpacing;
        }
        MainRewardButton.Clicked.Add(_ =>
        {
            if (_liveEvent is not { ActiveContext: { } context, Progress: { } progress }) return;
            if (_liveEvent.Claims[0].ReadySteps(progress, context).FirstOrDefault() is { } readyReward)
                LiveEventRequests.Claim(_liveEvent, _liveEvent.Claims[0], readyReward);
            else MainMenuCanvas.Open<MazeMainRewardPopup>(PanelType.MazeOfLoveSelectMainReward)?.Show();
        });
    }

    /// <param name="isNewRound">Whether a new round has begun. All cards are then turned face down, one after the other.</param>
    private void ShowCards(Dictionary<int, int> openedRewards, EventContext context, bool isNewRound)
    {
        if (isNewRound) _openCardIndices.Clear();
        for (var i = 0; i < _cards.Cells.Count; i++)
        {
            var card = _cards.Cells[i];
            if (isNewRound)
            {
                card.Close();
                if (_completedRounds >= 0)
                    card.Transform.ScaleTo(card.Transform.LocalScale, 0.2f).From(new Vector3(0, 1, 1)).Delay(i * FlipIntervalSeconds).InRealTime();
            }
            if (openedRewards.TryGetValue(i, out var id) && _openCardIndices.Add(i)
                && context.Get(AssetPaths.MazeRewardData)?.Content.Slots.Find(slot => slot.Id == id) is { } found)
                card.ShowReward(found.Reward);
        }
    }

    /// <summary>Moves the lovers towards each other.</summary>
    /// <param name="remainingFraction">Fraction of the cards that still have to be opened.</param>
    private void MoveLovers(float remainingFraction)
    {
        var distance = float.Lerp(LoverDistances.Y, LoverDistances.X, remainingFraction);
        foreach (var (lover, side) in ((UiTransform, int)[])[(LeftLover, -1), (RightLover, 1)])
        {
            var position = new Vector2(side * distance, lover.AnchoredPosition.Y);
            if (lover.AnchoredPosition == position) continue;
            if (IsActive && lover.AnchoredPosition.X != 0) lover.SlideTo(position, LoverMoveSeconds).InRealTime();
            else lover.AnchoredPosition = position;
        }
    }
}
