namespace Eightfold;

/// <summary>A gift on the way of an event: what has to happen for it, and how it is claimed.</summary>
public sealed class WayMark : SceneComponent
{
    private EventGift _gift;

    public Action<EventGift>? Claimed { get; set; }

    /// <summary>A claimed gift isn't seen any more: what it stood on tells enough.</summary>
    public bool HidesClaimed { get; set; }

    [FromTemplate] private Text Caption { get; set; } = null!;

    /// <summary>When it comes, what is missing for it, or that it was missed.</summary>
    [FromTemplate] private Text Note { get; set; } = null!;

    [FromTemplate] private ModuleShowRewards Rewards { get; set; } = null!;

    /// <summary>Shines while it can be claimed.</summary>
    [FromTemplate] private SceneObject Claimable { get; set; } = null!;

    /// <summary>What it stands on: as long as it waits, once it is claimed, and when that can't be any more.</summary>
    [FromTemplate] private SceneObject Ahead { get; set; } = null!;

    /// <inheritdoc cref="Ahead"/>
    [FromTemplate] private SceneObject Won { get; set; } = null!;

    /// <inheritdoc cref="Ahead"/>
    [FromTemplate] private SceneObject Lost { get; set; } = null!;

    [FromTemplate] private PriceButton ClaimButton { get; set; } = null!;

    /// <param name="isNext">The first that the player hasn't reached.</param>
    internal void Show(EventGift gift, string caption, bool isNext, EventMoment now)
    {
        var (isClaimed, isMissed) = (gift.State == StepState.Claimed, gift.State == StepState.Missed && gift.Claim is null);
        _gift = gift;
        Caption.Content = caption;
        Caption.Color = gift.Claim is not null ? Ink.Gold : isClaimed || isMissed ? Ink.Pale : Ink.Bright;
        Rewards.Object.ActiveSelf = !(isClaimed && HidesClaimed);
        Rewards.GenerateRewards(gift.Step.Rewards, isClaimed: isClaimed);
        (Ahead.ActiveSelf, Won.ActiveSelf, Lost.ActiveSelf) = (!isClaimed && !isMissed, isClaimed, isMissed);
        Claimable.ActiveSelf = ClaimButton.Object.ActiveSelf = gift.Claim is not null;
        if (gift.Claim is { } claim) ClaimButton.Show(claim, now, gift.IsInTurn);
        Note.Object.ActiveSelf = isMissed || isNext && (gift.Wait is not null || gift.Missing > 0);
        if (!Note.Object.ActiveSelf) return;
        Note.Color = isMissed ? Ink.Bad : Ink.Good;
        if (isMissed) Note.Content = "event_missed".Localize();
        else if (gift.Wait is { } seconds) Note.WriteTimeSpan(seconds);
        else Note.Content = UtilityGame.Format("event_to_go".Localize(), gift.Missing.ToString("N0", Text.Culture));
    }

    protected override void OnCreated() => ClaimButton.Clicked.Add(_ => Claimed?.Invoke(_gift));
}
