namespace Eightfold;

/// <summary>How often an option is drawn for a piece of gear that has it so many times already.</summary>
public sealed class SubOptRate
{
    public int OptId { get; set; }

    /// <summary>The lowest rarity of gear that can get it.</summary>
    public int MinRarity { get; set; }

    public List<float> Rates { get; set; } = [];

    public float GetRate(int index) => index < Rates.Count ? Rates[index] : 0;
}
