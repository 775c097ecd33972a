namespace Eightfold;

/// <summary>What lies in the stall while a tab is open.</summary>
public abstract class ShopPage : SceneComponent
{
    /// <summary>It takes the room of the keeper too.</summary>
    public bool IsWide { get; set; }

    /// <summary>Its tab was opened.</summary>
    public virtual void Begin() { }

    /// <summary>Called again whenever something was bought or claimed.</summary>
    internal abstract void Show(ShopShelf shelf, Buyer buyer);
}
