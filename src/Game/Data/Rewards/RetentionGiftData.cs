namespace Eightfold;

/// <summary>A gift for who comes back, and what he has to have done for it, by name.</summary>
public sealed class RetentionGiftData
{
    public int Id { get; set; }

    public DictionaryOfStringAndString Conditions { get; } = [];

    public List<Resource> Rewards { get; } = [];
}
