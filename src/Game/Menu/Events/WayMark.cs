using System.Numerics;

namespace Eightfold;

/// <summary>Reward on the path of an event, with its condition and claim button.</summary>
public sealed class WayMark : SceneComponent, IGiftCell
{
    private const float SecondsToChange = 0.35f, ClaimedScale = 0.75f, ClaimedAlpha = 0.8f;

    private EventStepStatus _gift;
    private Vector3 _wonScale, _giftScale;

    public Action<EventStepStatus>? Claimed { get; set; }

    /// <summary>Whether claimed rewards are hidden, so that only their base is visible.</summary>
    public bool HidesClaimed { get; set; }

    /// <summary>Sprites of the bases, if they differ between rewards. They are used in turn: for rewards to come, and for claimed ones.</summary>
    public List<Sprite> AheadPictures { get; set; } = [];

    /// <inheritdoc cref="AheadPictures"/>
    public List<Sprite> WonPictures { get; set; } = [];

    /// <summary>Id of the step; -1 before it is set.</summary>
    public int Step { get; private set; } = -1;

    [FromTemplate] public ModuleShowRewards Gift { get; private set; } = null!;

    [FromTemplate] private Group GiftGroup { get; set; } = null!;
    [FromTemplate] private Text Caption { get; set; } = null!;

    /// <summary>Remaining time or progress until the reward, or that it was missed.</summary>
    [FromTemplate] private Text Note { get; set; } = null!;

    /// <summary>Glow, shown while the reward can be claimed.</summary>
    [FromTemplate] private SceneObject Claimable { get; set; } = null!;

    /// <summary>Base below the reward, in one version each for rewards to come, claimed ones and missed ones.</summary>
    [FromTemplate] private SceneObject Ahead { get; set; } = null!;

    /// <inheritdoc cref="Ahead"/>
    [FromTemplate] private SceneObject Won { get; set; } = null!;

    /// <inheritdoc cref="Ahead"/>
    [FromTemplate] private SceneObject Lost { get; set; } = null!;

    /// <summary>Effect at the moment of the claim.</summary>
    [FromTemplate] private SceneObject Moment { get; set; } = null!;

    [FromTemplate] private PriceButton ClaimButton { get; set; } = null!;

    /// <summary>Underlying button of <see cref="ClaimButton"/>, which gets the keyboard focus.</summary>
    [FromTemplate] private Button Key { get; set; } = null!;

    /// <param name="number">Number of the reward, from 1 on.</param>
    /// <param name="isNext">Whether this is the first reward that the player hasn't reached.</param>
    /// <param name="isFirst">Whether the Enter key claims this reward.</param>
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
