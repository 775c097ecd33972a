using System.Numerics;

namespace Eightfold;

/// <summary>A gift on the way of an event: what has to happen for it, and how it is claimed.</summary>
public sealed class WayMark : SceneComponent, IGiftCell
{
    private const float SecondsToChange = 0.35f, ClaimedScale = 0.75f, ClaimedAlpha = 0.8f;

    private EventStepStatus _gift;
    private Vector3 _wonScale, _giftScale;

    public Action<EventStepStatus>? Claimed { get; set; }

    /// <summary>A claimed gift isn't seen any more: what it stood on tells enough.</summary>
    public bool HidesClaimed { get; set; }

    /// <summary>What it stands on, where that isn't the same for each: by its number, again from the first after the last.</summary>
    public List<Sprite> AheadPictures { get; set; } = [];

    /// <inheritdoc cref="AheadPictures"/>
    public List<Sprite> WonPictures { get; set; } = [];

    /// <summary>Which step's it is; -1 before it shows one.</summary>
    public int Step { get; private set; } = -1;

    [FromTemplate] public ModuleShowRewards Gift { get; private set; } = null!;

    [FromTemplate] private Group GiftGroup { get; set; } = null!;
    [FromTemplate] private Text Caption { get; set; } = null!;

    /// <summary>When it comes, what is missing for it, or that it was missed.</summary>
    [FromTemplate] private Text Note { get; set; } = null!;

    /// <summary>Shines while it can be claimed.</summary>
    [FromTemplate] private SceneObject Claimable { get; set; } = null!;

    /// <summary>What it stands on: as long as it waits, once it is claimed, and when that can't be any more.</summary>
    [FromTemplate] private SceneObject Ahead { get; set; } = null!;

    /// <inheritdoc cref="Ahead"/>
    [FromTemplate] private SceneObject Won { get; set; } = null!;

    /// <inheritdoc cref="Ahead"/>
    [FromTemplate] private SceneObject Lost { get; set; } = null!;

    /// <summary>What is claimed goes in light.</summary>
    [FromTemplate] private SceneObject Moment { get; set; } = null!;

    [FromTemplate] private PriceButton ClaimButton { get; set; } = null!;

    /// <summary>The same, for the key that presses it.</summary>
    [FromTemplate] private Button Key { get; set; } = null!;

    /// <param name="number">From 1 on.</param>
    /// <param name="isNext">The first that the player hasn't reached.</param>
    /// <param name="isFirst">The one that Enter claims.</param>
    internal void Show(EventStepStatus gift, int number, string caption, bool isNext, bool isFirst, EventContext now)
    {
        var (isClaimed, isMissed) = (gift.State == StepState.Claimed, gift.State == StepState.Missed && gift.Claim is null);
        var hasChanged = isClaimed && Step == gift.Step.Id && _gift.State != StepState.Claimed;
        (_gift, Step) = (gift, gift.Step.Id);
        Caption.Content = caption;
        Caption.Color = gift.Claim is not null ? Ink.Gold : isClaimed || isMissed ? Ink.Pale : Ink.Bright;
        Gift.Object.ActiveSelf = !(isClaimed && HidesClaimed);
        Gift.GenerateRewards(isClaimed ? gift.Step.Rewards : [.. gift.Step.Rewards.Select(DataAccountPlayer.Own.ReplaceOwned)], isClaimed: isClaimed);
        Gift.Taken = gift.Claim is null ? null : () => Claimed?.Invoke(_gift);
        Gift.Transform.LocalScale = _giftScale * (isClaimed || isMissed ? ClaimedScale : 1);
        GiftGroup.Alpha = isClaimed || isMissed ? ClaimedAlpha : 1;
        (Ahead.ActiveSelf, Won.ActiveSelf, Lost.ActiveSelf) = (!isClaimed && !isMissed, isClaimed, isMissed);
        Paint(Ahead, AheadPictures, number);
        Paint(Won, WonPictures, number);
        if (hasChanged)
        {
            Won.Transform.ScaleTo(_wonScale, SecondsToChange).From(_wonScale * 0.7f).Ease(Ease.OutBack).InRealTime();
            Moment.Restart();
        }
        Claimable.ActiveSelf = ClaimButton.Object.ActiveSelf = gift.Claim is not null;
        Key.IsFirst = isFirst;
        if (gift.Claim is { } claim) ClaimButton.Show(claim, now);
        Tell(isMissed, isNext);
    }

    protected override void OnCreated()
    {
        (_wonScale, _giftScale) = (Won.Transform.LocalScale, Gift.Transform.LocalScale);
        ClaimButton.Clicked.Add(_ => Claimed?.Invoke(_gift));
    }

    private void Tell(bool isMissed, bool isNext)
    {
        Note.Object.ActiveSelf = true;
        Note.Color = isMissed ? Ink.Bad : Ink.Good;
        if (isMissed) Note.Content = "event_missed".Localize();
        else if (_gift.Claim?.PaymentMethod is PaymentMethod.Money or PaymentMethod.Video) (Note.Content, Note.Color) = ("reclaim".Localize(), Ink.Bright);
        else if (isNext && _gift.SecondsLeft is { } seconds) Note.WriteTimeSpan(seconds);
        else if (isNext && _gift.Missing > 0) Note.Content = UtilityGame.Format("event_to_go".Localize(), _gift.Missing.Format());
        else Note.Object.ActiveSelf = false;
    }

    private static void Paint(SceneObject place, List<Sprite> pictures, int number)
    {
        if (pictures.Count > 0) place.Get<Image>()!.Sprite = pictures[(number - 1) % pictures.Count];
    }
}
