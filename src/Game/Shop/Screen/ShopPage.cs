namespace Eightfold;

/// <summary>Page of the shop, shown for one or more tabs.</summary>
public abstract class ShopPage : SceneComponent
{
    /// <summary>Whether the page also uses the space of the shopkeeper, who is then hidden.</summary>
    public bool IsWide { get; set; }

    /// <summary>Time until the packs of the page change.</summary>
    [FromTemplate] protected CountdownText? TimeLeft { get; private set; }

    /// <summary>Called when a tab of this page is opened. Resets the page, for example its scroll position.</summary>
    public virtual void OnOpened() { }

    /// <summary>Updates the page. Called when a tab is opened, and after each purchase or claim.</summary>
    internal abstract void Show(ShopTabContent content, PlayerContext player);

    private protected void ShowTime(ShopTabContent content, PlayerContext player)
    {
        if (TimeLeft.OrNull() is not { } clock) return;
        clock.Object.ActiveSelf = content.GetEndTime is not null;
        if (content.GetEndTime?.Invoke(player.Rules.Now) is { } end) clock.Init((int)(end - player.Rules.Now));
    }
}
