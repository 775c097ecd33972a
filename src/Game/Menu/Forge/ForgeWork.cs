using System.Numerics;

namespace Eightfold;

/// <summary>One way to make things better: what lies to choose from, what has been chosen, and what would come of it.</summary>
public abstract class ForgeWork : SceneComponent
{
    private const float SizeAtFirst = 1.6f, SecondsToSettle = 0.5f;

    /// <summary>The piece that it is about; null where there is none.</summary>
    protected PlayerEquipment Piece => Forge.Piece!;

    protected static IAccount Account => DataAccountPlayer.Own;

    protected static RuleBook Rules => DataAccountPlayer.Rules;

    /// <summary>Each kind that he has, and how many of it.</summary>
    protected static IEnumerable<Resource> HeldRunes => ItemRecords.Of(TypeResources.Rune)!.All
        .Select(rune => new Resource(TypeResources.Rune, rune.Id, Account.Bag.GetCount(TypeResources.Rune, rune.Id))).Where(rune => rune.Value > 0);

    internal ForgeScreen Forge { get; set; } = null!;

    /// <summary>Above what lies to choose from.</summary>
    public abstract string Title { get; }

    /// <summary>How much of what is needed has been chosen.</summary>
    public virtual string Count => "";

    /// <summary>What is to be done next, while it can't be done yet.</summary>
    public virtual string Hint => "";

    /// <summary>What the golden button does.</summary>
    public abstract string Verb { get; }

    /// <summary>What would be done for which price.</summary>
    public abstract AccountChange Deal { get; }

    /// <summary>What is left to luck, and how likely each of it is.</summary>
    public virtual IEnumerable<(string Thing, float Chance)> Odds => [];

    /// <summary>What is to be said below that.</summary>
    public virtual string AboutOdds => "";

    /// <summary>To choose from; null where the work shows that by itself.</summary>
    public virtual IEnumerable<ICellViewInventoryData>? Things => null;

    /// <summary>What the piece on the anvil would be, if it isn't the one that the work is about.</summary>
    public virtual Sprite? Picture => IconHelper.GetSpriteResource(Forge.Piece);

    /// <summary>Nothing is chosen yet.</summary>
    public virtual void Begin() { }

    public virtual bool CanChoose(ICellViewInventoryData thing) => true;

    public virtual bool IsChosen(ICellViewInventoryData thing) => false;

    public virtual void Choose(ICellViewInventoryData thing) { }

    /// <summary>Shows what has been chosen and what would come of it.</summary>
    public abstract void Show();

    /// <summary>Has it done.</summary>
    public abstract void Do();

    /// <summary>For when the answer has come; by then the player may have turned to something else, which it doesn't concern.</summary>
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

    /// <summary>What is new catches the eye, and settles.</summary>
    protected static void ShowOff(SceneComponent won) =>
        won.Transform.ScaleTo(1, SecondsToSettle).From(new Vector3(SizeAtFirst)).Ease(Ease.OutBack).InRealTime();

    /// <summary>The powers that stars can bring.</summary>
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
