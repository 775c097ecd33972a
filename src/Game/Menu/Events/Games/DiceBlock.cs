using System.Numerics;

namespace Eightfold;

/// <summary>Dice game: the player's hero moves around a square board and wins the reward of the field on which he stops.</summary>
public sealed class DiceBlock : EventBlock
{
    private const int Side = PlayerEventNewServerDice.FieldCount / 4;
    private const float SecondsToHop = 0.14f;
    private const float Height = 44;

    /// <summary>Corners of the board relative to its centre: clockwise from the start field, which is at the bottom.</summary>
    private static readonly Vector2[] Corners = [new(0, -328), new(-576, 0), new(0, 328), new(576, 0)];

    private readonly DiceStone[] _stones = new DiceStone[PlayerEventNewServerDice.FieldCount];
    private CellList<DiceLap> _laps = null!;
    private LiveEvent _live = null!;
    private FullReward? _brought;

    [FromTemplate] private Template StoneTemplate { get; set; } = null!;
    [FromTemplate] private Transform Stones { get; set; } = null!;
    [FromTemplate] private UiTransform Token { get; set; } = null!;
    [FromTemplate] private SkinGraphicUIPlayer Hero { get; set; } = null!;
    [FromTemplate] private Template LapTemplate { get; set; } = null!;
    [FromTemplate] private Transform Laps { get; set; } = null!;
    [FromTemplate] private Text Completed { get; set; } = null!;
    [FromTemplate] private PriceButton RollButton { get; set; } = null!;
    [FromTemplate] private SceneObject MoreButton { get; set; } = null!;

    /// <summary>Opens the event page that sells the currency for dice rolls. Called by the template.</summary>
    public void GetMore() => Object.GetInParents<ModuleUIEvent>()!.SelectEvent(LiveEvents.NewServerOffer.Type);

    internal override void Show(LiveEvent live, object standing, EventContext now)
    {
        var journey = (PlayerEventNewServerDice)standing;
        _live = live;
        for (var i = 0; i < _stones.Length; i++)
            if (now.Get(Loaders.EventNewServerDiceRewardData)?.Content[i] is { Rewards: [var reward, ..] }) _stones[i].InitData(reward);
        _laps.Show(now.Get(Loaders.EventNewServerDiceRewardLapData)?.Content.Steps ?? [],
            (lap, step) => lap.Show(step, isReached: journey.LapCompleted >= step.Required));
        Completed.Content = $"{"lap_completed".Localize()}: {journey.LapCompleted}";
        var cost = now.Get(Loaders.EventNewServerDiceRollCostData)!.Content.Cost;
        RollButton.Show($"{cost.Value}", IconHelper.GetSpriteResource(TypeResources.Money, (int)cost.MoneyType), isOn: _brought is null, isGold: true,
            isTooDear: !ResourcesUtil.Instance.IsEnough(cost));
        MoreButton.ActiveSelf = LiveEvents.NewServerOffer.Now is not null;
        if (_brought is null) Token.AnchoredPosition = PlaceOf(journey.Position);
    }

    protected override void OnCreated()
    {
        // Creates the fields from back to front, which is the drawing order.
        foreach (var stone in Enumerable.Range(0, _stones.Length).OrderByDescending(stone => PlaceOf(stone).Y))
        {
            _stones[stone] = StoneTemplate.Create(Stones).Get<DiceStone>()!;
            _stones[stone].Place(PlaceOf(stone), isCorner: stone % Side == 0);
            _stones[stone].SetOnClick(RewardDetails.OnClickReward);
        }
        _laps = new CellList<DiceLap>(LapTemplate, Laps);
        RollButton.Clicked.Add(_ => EventGames.RollDice(answer =>
        {
            _brought = answer.FullReward;
            ShopSignals.Changed.Post();
            if (MainMenuCanvas.Open<ModuleUIPopUpDiceRoll>(MainMenuPanelType.EventNewServerDiceRoll) is { } roll)
                roll.Show(answer.DiceValue, () => Walk(answer.LastPosition, answer.DiceValue));
            else Tell();
        }));
    }

    protected override void OnActivated() => Hero.Show(DataAccountPlayer.Own.Heroes.SelectedHero);

    /// <summary>Shows the reward at once if the player leaves during the animation.</summary>
    protected override void OnDeactivated() => Tell();

    private static Vector2 PlaceOf(int stone) => Vector2.Lerp(Corners[stone / Side % 4], Corners[(stone / Side + 1) % 4], stone % Side / (float)Side);

    private void Walk(int from, int steps)
    {
        if (!IsActive)
        {
            Tell();
            return;
        }
        var done = 0;
        Object.Count(0, steps, steps * SecondsToHop, way =>
        {
            var step = Math.Min((int)way, steps - 1);
            var share = way - step;
            Token.AnchoredPosition = Vector2.Lerp(PlaceOf((from + step) % _stones.Length), PlaceOf((from + step + 1) % _stones.Length), share)
                + new Vector2(0, Height * 4 * share * (1 - share));
            Token.LocalScale = new Vector3(1, share is < 0.12f or > 0.88f ? 0.88f : 1, 1);
            if ((int)way == done) return;
            done = (int)way;
            Land((from + done) % _stones.Length);
        }).Ease(Ease.Linear).InRealTime().OnComplete(() =>
        {
            Token.LocalScale = Vector3.One;
            _stones[(from + steps) % _stones.Length].Jump();
            After(Wait.RealSeconds(0.5f), Tell);
        });
    }

    private void Land(int stone)
    {
        _stones[stone].GiveWay();
        SoundManager.Instance.PlayAudioFile(World.Assets.Get<SoundClip>(stone == 0 ? "event/lap" : "event/hop"));
    }

    private void Tell()
    {
        if (_brought is not { } brought) return;
        _brought = null;
        RewardLists.ShowToastRewards(brought);
        if (IsActive && _live is { Now: { } now, Standing: { } standing }) Show(_live, standing, now);
    }
}
