using System.Numerics;

namespace Eightfold;

/// <summary>Base class for the view of a forge operation: selectable items, the current selection, and a preview of the result.</summary>
public abstract class ForgeModeView : SceneComponent
{
    private const float EmphasisStartScale = 1.6f, EmphasisSeconds = 0.5f;

    /// <summary>Piece of gear to work on. Must not be used by fusions, which have none.</summary>
    protected EquipmentPiece Piece => Forge.Piece!;

    protected static IAccount Account => DataAccountPlayer.Account;

    protected static RuleBook Rules => DataAccountPlayer.Rules;

    /// <summary>Runes in the player's bag, with their counts.</summary>
    protected static IEnumerable<Resource> OwnedRunes => ItemRecords.Of(ResourceType.Rune)!.All
        .Select(rune => new Resource(ResourceType.Rune, rune.Id, Account.Bag.GetCount(ResourceType.Rune, rune.Id))).Where(rune => rune.Value > 0);

    internal ForgeScreen Forge { get; set; } = null!;

    /// <summary>Heading of the selectable items.</summary>
    public abstract string Title { get; }

    /// <summary>Number of selected items, and how many are needed.</summary>
    public virtual string CountText => "";

    /// <summary>Text that tells what is missing while the operation isn't possible.</summary>
    public virtual string Hint => "";

    /// <summary>Label of the main button.</summary>
    public abstract string ActionLabel { get; }

    /// <summary>Change to the account that the main button would make, with its price.</summary>
    public abstract AccountChange PlannedChange { get; }

    /// <summary>Possible random results with their probabilities.</summary>
    public virtual IEnumerable<(string Name, float Chance)> ResultChances => [];

    /// <summary>Text below the probabilities.</summary>
    public virtual string ChancesNote => "";

    /// <summary>Selectable items; null if the view shows them itself.</summary>
    public virtual IEnumerable<IInventoryEntry>? SelectableItems => null;

    /// <summary>Image over the anvil: the piece, or a preview of the result.</summary>
    public virtual Sprite? AnvilSprite => IconHelper.GetIcon(Forge.Piece);

    /// <summary>Called when the view is opened, to reset the selection.</summary>
    public virtual void ResetSelection() { }

    public virtual bool CanSelect(IInventoryEntry item) => true;

    public virtual bool IsSelected(IInventoryEntry item) => false;

    public virtual void Select(IInventoryEntry item) { }

    /// <summary>Shows the current selection and a preview of the result.</summary>
    public abstract void Show();

    /// <summary>Performs the operation. Called by the main button.</summary>
    public abstract void Execute();

    /// <summary>
    /// Wraps a callback for a server response. It is skipped if the player has meanwhile closed the forge, or switched
    /// to another piece or operation.
    /// </summary>
    protected Action IfStillOpen(Action callback)
    {
        var (piece, mode) = (Forge.Piece, Forge.Mode);
        return () =>
        {
            if (Forge.IsOpened && Equals(Forge.Piece, piece) && Forge.Mode == mode) callback();
        };
    }

    /// <summary>Like <see cref="IfStillOpen"/>, but also plays the success animation after the callback.</summary>
    protected Action ThenCelebrate(Action callback) => IfStillOpen(callback + Forge.Celebrate);

    /// <summary>Draws attention to a new value: it appears enlarged and shrinks to its normal size.</summary>
    protected static void Emphasize(SceneComponent element) =>
        element.Transform.ScaleTo(1, EmphasisSeconds).From(new Vector3(EmphasisStartScale)).Ease(Ease.OutBack).InRealTime();

    /// <summary>Possible awakening bonuses with their probabilities.</summary>
    protected static IEnumerable<(string, float)> GetAwakenBonusChances(RarityType rarity, int starCount, int stepsTowardsNextStar)
    {
        var data = Rules.Get(AssetPaths.AwakenData);
        var bonusIds = data.GetBonusIds(rarity);
        return bonusIds.Select(id =>
            (StatFormatter.FormatBonusWithStat(
                GameAssetPaths.AwakenBonuses.Get()![id]!.GetModifier(RolledBonus.Create(id,
                    data.GetValue(id, rarity, starCount, stepsTowardsNextStar))).Stats[0]),
                    1f / bonusIds.Count));
    }

    protected static string FormatChange(string before, string after) => before == after ? before : $"{before} <color={TextColors.Good}>→ {after}</color>";

    /// <summary>Shows a message that explains why an item can't be selected.</summary>
    protected static void Refuse(string reasonKey) => Toasts.Show(reasonKey.Localize());
}
