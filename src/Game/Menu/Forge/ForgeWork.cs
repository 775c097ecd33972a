using System.Numerics;

namespace Eightfold;

/// <summary>Base class for the view of a forge operation: selectable items, the current selection, and a preview of the result.</summary>
public abstract class ForgeWork : SceneComponent
{
    private const float SizeAtFirst = 1.6f, SecondsToSettle = 0.5f;

    /// <summary>Piece of gear to work on; null for fusions.</summary>
    protected PlayerEquipment Piece => Forge.Piece!;

    protected static IAccount Account => DataAccountPlayer.Own;

    protected static RuleBook Rules => DataAccountPlayer.Rules;

    /// <summary>Runes in the player's bag, with their counts.</summary>
    protected static IEnumerable<Resource> HeldRunes => ItemRecords.Of(TypeResources.Rune)!.All
        .Select(rune => new Resource(TypeResources.Rune, rune.Id, Account.Bag.GetCount(TypeResources.Rune, rune.Id))).Where(rune => rune.Value > 0);

    internal ForgeScreen Forge { get; set; } = null!;

    /// <summary>Heading of the selectable items.</summary>
    public abstract string Title { get; }

    /// <summary>Number of selected items, and how many are needed.</summary>
    public virtual string Count => "";

    /// <summary>Tells what is missing while the operation isn't possible.</summary>
    public virtual string Hint => "";

    /// <summary>Label of the main button.</summary>
    public abstract string Verb { get; }

    /// <summary>Change to the account that the main button would make, with its price.</summary>
    public abstract AccountChange Deal { get; }

    /// <summary>Possible random results with their probabilities.</summary>
    public virtual IEnumerable<(string Name, float Chance)> Odds => [];

    /// <summary>Text below the probabilities.</summary>
    public virtual string AboutOdds => "";

    /// <summary>Selectable items; null if the view shows them itself.</summary>
    public virtual IEnumerable<ICellViewInventoryData>? Things => null;

    /// <summary>Image over the anvil: the piece, or a preview of the result.</summary>
    public virtual Sprite? Picture => IconHelper.GetSpriteResource(Forge.Piece);

    /// <summary>Called when the view is opened, to reset the selection.</summary>
    public virtual void Begin() { }

    public virtual bool CanChoose(ICellViewInventoryData thing) => true;

    public virtual bool IsChosen(ICellViewInventoryData thing) => false;

    public virtual void Choose(ICellViewInventoryData thing) { }

    /// <summary>Shows the current selection and a preview of the result.</summary>
    public abstract void Show();

    /// <summary>Performs the operation. Called by the main button.</summary>
    public abstract void Do();

    /// <summary>Wraps a callback for a server response. It is skipped if the player has switched to another piece or operation meanwhile.</summary>
    protected Action WhileHere(Action show)
    {
        var (piece, way) = (Forge.Piece, Forge.Way);
        return () =>
        {
            if (Forge.IsOpened && Equals(Forge.Piece, piece) && Forge.Way == way) show();
        };
    }

    /// <inheritdoc cref="WhileHere"/>
    protected Action Celebrate(Action begin) => WhileHere(begin + Forge.Celebrate);

    /// <summary>Draws attention to a new value: it appears enlarged and shrinks to its normal size.</summary>
    protected static void ShowOff(SceneComponent won) =>
        won.Transform.ScaleTo(1, SecondsToSettle).From(new Vector3(SizeAtFirst)).Ease(Ease.OutBack).InRealTime();

    /// <summary>Possible awakening bonuses with their probabilities.</summary>
    protected static IEnumerable<(string, float)> Powers(RarityType rarity, int star, int steps)
    {
        var data = Rules.Get(Loaders.AwakenData);
        var options = data.GetOptions(rarity);
        return options.Select(id =>
            (OptHelper.GetLineContentStatBonus(
                GameLoaders.AwakenOpts.Get()![id]!.GetModifier(PlayerItemOpt.Of(id, data.GetValue(id, rarity, star, steps))).ListStat[0]), 1f / options.Count));
    }

    protected static string Next(string now, string then) => now == then ? now : $"{now} <color={Ink.Good}>→ {then}</color>";

    protected static bool Refuse(string key)
    {
        AndroidUtils.ShowToast(key.Localize());
        return false;
    }
}
