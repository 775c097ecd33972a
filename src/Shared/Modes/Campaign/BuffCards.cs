namespace Eightfold;

/// <summary>Cards that make a hero stronger for one battle.</summary>
public sealed class BuffCards : SheetAsset<BuffCards>
{
    public List<BuffCard> Cards { get; private set; } = [];

    public BuffCard? GetCardDetail(int cardId) => Cards.Find(card => card.Id == cardId);

    /// <summary>What all of them do together.</summary>
    public Modifier GetModifier()
    {
        var all = new Modifier();
        foreach (var card in Cards) all.Add(card.BuffOpt.GetModifier());
        return all;
    }

    protected override void LoadData(List<SheetRow> rows) => Cards = Sheet.Group(rows, "id").ConvertAll(card => new BuffCard(card));
}

public sealed class BuffCard(List<SheetRow> rows)
{
    public int Id { get; } = rows[0].Int("id");

    public RarityType Rarity { get; } = (RarityType)rows[0].Int("rarity");

    /// <summary>A text key.</summary>
    public string NameKey { get; } = rows[0].String("name");

    /// <summary>A picture among the skills.</summary>
    public string Icon { get; } = rows[0].String("icon");

    public Money Cost { get; } = rows[0].Cost();

    /// <summary>Which others it becomes more with; empty for none.</summary>
    public string Road { get; } = rows[0].String("road");

    public StaticOpt BuffOpt { get; } = new(rows);
}
