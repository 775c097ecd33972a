/*
 * Lets the player roll a die and walks a hero token around the board to the field that was won. A
 * click on the roll button requests the roll; the answer's reward is held back while a popup shows
 * the die and MoveToken animates the hops, then ShowReward hands it to the toast. Until then, Show
 * refreshes the fields and buttons but leaves the token and laps as they were. ShowReward ends
 * this state and calls Show again, which brings the board up to date.
 */
using System.Numerics;

namespace Eightfold;

/// <summary>Dice game: the player's hero moves around a square board. The player wins the reward of the field on which the hero stops.</summary>
public sealed class DiceBlock : EventBlock
{
    /// <summary>
    /// FieldCount has to be divisible by 4. With a remainder, the last indices would wrap onto the
    /// first side in PositionOf.
    /// </summary>
    private const int FieldsPerSide = PlayerEventNewServerDice.FieldCount / 4;
    private const float HopSeconds = 0.14f;
    private const float HopHeight = 44;

    /// <summary>Corners of the board relative to its centre: clockwise from the start field, which is at the bottom.</summary>
    private static readonly Vector2[] Corners = [new(0, -328), new(-576, 0), new(0, 328), new(576, 0)];

    private readonly DiceField[] _fields = new DiceField[PlayerEventNewServerDice.FieldCount];
    private CellList<DiceLapReward> _laps = null!;
    private LiveEvent _liveEvent = null!;
    /// <summary>
    /// Reward of a roll that has not been shown yet, otherwise null. While it is set, the roll
    /// button is disabled, so a second roll can't overwrite it.
    /// </summary>
    private FullReward? _pendingReward;

    [FromTemplate] private Template FieldTemplate { get; set; } = null!;
    [FromTemplate] private Transform Fields { get; set; } = null!;
    [FromTemplate] private UiTransform HeroToken { get; set; } = null!;
    [FromTemplate] private UiHeroFigure Hero { get; set; } = null!;
    [FromTemplate] private Template LapTemplate { get; set; } = null!;
    [FromTemplate] private Transform Laps { get; set; } = null!;
    [FromTemplate] private Text CompletedLaps { get; set; } = null!;
    [FromTemplate] private PriceButton RollButton { get; set; } = null!;
    [FromTemplate] private SceneObject GetMoreButton { get; set; } = null!;

    /// <summary>Opens the event page that sells the currency for dice rolls. Called by the template.</summary>
    public void GetMore() => Object.GetInParents<ModuleUIEvent>()!.SelectEvent(LiveEvents.NewServerOffer.Type);

    internal override void Show(LiveEvent liveEvent, object progress, EventContext context)
    {
        var diceProgress = (PlayerEventNewServerDice)progress;
        _liveEvent = liveEvent;
        // A field whose entry has no rewards keeps what it showed before.
        for (var i = 0; i < _fields.Length; i++)
            if (context.Get(AssetPaths.EventNewServerDiceRewardData)?.Content[i] is { Rewards: [var reward, ..] }) _fields[i].InitData(reward);
        var cost = context.Get(AssetPaths.NewServerDiceRollPrice)!.Content.Cost;
        RollButton.Show($"{cost.Value}", IconHelper.GetIcon(ResourceType.Money, (int)cost.MoneyType), isEnabled: _pendingReward is null,
            isGold: true,
            isUnaffordable: !ResourcesUtil.Instance.CanAfford(cost));
        GetMoreButton.ActiveSelf = LiveEvents.NewServerOffer.ActiveContext is not null;
        // Neither the hero nor the laps give away the result before the die has landed.
        if (_pendingReward is not null) return;
        HeroToken.AnchoredPosition = PositionOf(diceProgress.Position);
        _laps.Show(context.Get(AssetPaths.EventNewServerDiceRewardLapData)?.Content.Steps ?? [],
            (lap, step) => lap.Show(step, isReached: diceProgress.CompletedLaps >= step.RequiredAmount));
        CompletedLaps.Content = $"{"lap_completed".Localize()}: {diceProgress.CompletedLaps}";
    }

    protected override void OnCreated()
    {
        // Creates the fields from back to front, which is the drawing order.
        foreach (var index in Enumerable.Range(0, _fields.Length).OrderByDescending(index => PositionOf(index).Y))
        {
            _fields[index] = FieldTemplate.Create(Fields).Get<DiceField>()!;
            _fields[index].SetPosition(PositionOf(index), isCorner: index % FieldsPerSide == 0);
            _fields[index].SetOnClick(RewardDetails.ShowDetailOfCell);
        }
        _laps = new CellList<DiceLapReward>(LapTemplate, Laps);
        RollButton.Clicked.Add(_ => EventMinigames.RollDice(answer =>
        {
            // Stored before the signal is posted, so that a Show from here on already holds back
            // the result.
            _pendingReward = answer.FullReward;
            ShopSignals.Changed.Post();
            if (MainMenuCanvas.Open<ModuleUIPopUpDiceRoll>(PanelType.EventNewServerDiceRoll) is { } rollPopup)
                rollPopup.Show(answer.DiceValue, () => MoveToken(answer.PreviousPosition, answer.DiceValue));
            else ShowReward();
        }));
    }

    protected override void OnActivated() => Hero.Show(DataAccountPlayer.Account.Heroes.SelectedHeroId);

    /// <summary>Shows the reward at once if the player leaves during the animation.</summary>
    protected override void OnDeactivated() => ShowReward();

    /// <summary>
    /// Divides each side evenly between two corners. Index 0 is at (0, -328), the middle of the
    /// first side at (-288, -164), and index FieldsPerSide at (-576, 0). The second % 4 leads the
    /// last side back to the start.
    /// </summary>
    private static Vector2 PositionOf(int index) =>
        Vector2.Lerp(Corners[index / FieldsPerSide % 4], Corners[(index / FieldsPerSide + 1) % 4], index % FieldsPerSide / (float)FieldsPerSide);

    private void MoveToken(int startIndex, int steps)
    {
        // The popup calls back later, when this block may already be inactive. The reward is then
        // shown without the animation.
        if (!IsActive)
        {
            ShowReward();
            return;
        }
        var fieldsMoved = 0;
        Object.AnimateNumber(0, steps, steps * HopSeconds, distance =>
        {
            // The cap makes the last value finish the last hop: with 3 steps, distance 3 gives
            // step 2 and fraction 1, which is the target field.
            var step = Math.Min((int)distance, steps - 1);
            var fraction = distance - step;
            // The height follows a parabola: 0 at both fields and the full HopHeight at fraction
            // 0.5.
            HeroToken.AnchoredPosition = Vector2.Lerp(PositionOf((startIndex + step) % _fields.Length), PositionOf((startIndex + step + 1) % _fields.Length),
                fraction)
                + new Vector2(0, HopHeight * 4 * fraction * (1 - fraction));
            HeroToken.LocalScale = new Vector3(1, fraction is < 0.12f or > 0.88f ? 0.88f : 1, 1);
            // Runs LandOn only when the whole number changes, not on each update. As the count
            // starts at 0, the start field doesn't sink.
            if ((int)distance == fieldsMoved) return;
            fieldsMoved = (int)distance;
            LandOn((startIndex + fieldsMoved) % _fields.Length);
        }).Ease(Ease.Linear).InRealTime().OnComplete(() =>
        {
            // The last update has fraction 1, which leaves the token squashed.
            HeroToken.LocalScale = Vector3.One;
            _fields[(startIndex + steps) % _fields.Length].HighlightReward();
            After(Wait.RealSeconds(0.5f), ShowReward);
        });
    }

    private void LandOn(int index)
    {
        _fields[index].Sink();
        SoundManager.Instance.PlayClip(World.Assets.Get<SoundClip>(index == 0 ? "event/lap" : "event/hop"));
    }

    private void ShowReward()
    {
        // Several paths end here, such as leaving during the animation and the delayed call after
        // it. The first one takes the reward, and later ones find null.
        if (_pendingReward is not { } pendingReward) return;
        // Has to be cleared before Show, which would otherwise return early and keep the button
        // disabled.
        _pendingReward = null;
        RewardHelper.ShowToastRewards(pendingReward);
        if (IsActive && _liveEvent is { ActiveContext: { } context, Progress: { } progress }) Show(_liveEvent, progress, context);
    }
}
