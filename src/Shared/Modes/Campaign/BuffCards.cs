namespace Eightfold;

/// <summary>Cards that strengthen a hero for one battle.</summary>
public sealed class BuffCards : SheetAsset<BuffCards>
{
    public List<BuffCard> Cards { get; private set; } = [];

    public BuffCard? GetCard(int cardId) => Cards.Find(card => card.Id == cardId);

    /// <summary>Returns the combined modifier of all cards.</summary>
    public Modifier GetModifier()
    {
        var modifier = new Modifier();
        foreach (var card in Cards) modifier.Add(card.Buff.GetModifier());
        return modifier;
    }

    protected override void LoadData(List<SheetRow> rows) => Cards = Sheet.Group(rows, "id").ConvertAll(card => new BuffCard(card));
}

public sealed class BuffCard(List<SheetRow> rows)
{
    public int Id { get; } = rows[0].Int("id");

    public RarityType Rarity { get; } = (RarityType)rows[0].Int("rarity");

    /// <summary>Text key.</summary>
    public string NameKey { get; } = rows[0].String("name");

    /// <summary>Name of a sprite in the skill icons.</summary>
    public string IconName { get; } = rows[0].String("icon");

    public Money Cost { get; } = rows[0].Cost();

    /// <summary>Theme of the card, such as "glass" or "wall". Cards of a theme complement each other. Empty for none.</summary>
    public string Theme { get; } = rows[0].String("road");

    public ModifierDefinition Buff { get; } = new(rows);
}
