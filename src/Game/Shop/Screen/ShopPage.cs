namespace Eightfold;

/// <summary>What lies in the stall while a tab is open.</summary>
public abstract class ShopPage : SceneComponent
{
    /// <summary>It takes the room of the keeper too.</summary>
    public bool IsWide { get; set; }

    /// <summary>How long its goods stay.</summary>
    [FromTemplate] protected UIModuleTimeDisplay? TimeLeft { get; private set; }

    /// <summary>Its tab was opened.</summary>
    public virtual void Begin() { }

    /// <summary>Called again whenever something was bought or claimed.</summary>
    internal abstract void Show(ShopShelf shelf, PlayerContext player);

    private protected void ShowTime(ShopShelf shelf, PlayerContext player)
    {
        if (TimeLeft.OrNull() is not { } clock) return;
        clock.Object.ActiveSelf = shelf.End is not null;
        if (shelf.End?.Invoke(player.Rules.Now) is { } end) clock.Init((int)(end - player.Rules.Now));
    }
}
