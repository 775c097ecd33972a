namespace Eightfold;

/// <summary>
/// Game tables and current time. Every rule about rewards, prices, levels and time is in this folder, once: the server applies it
/// after its checks, the client after the server has confirmed it.
/// </summary>
/// <param name="Now">Server time, in seconds since 1970.</param>
public readonly record struct RuleBook(AssetStore Content, long Now)
{
    public BasicInfoConfig Account => Get(Loaders.BasicInfoConfig);

    public SkillConfig Skills => Get(Loaders.SkillConfig);

    public T Get<T>(Loader<T> table, int first = 0, int second = 0) where T : class, IAsset<T> =>
        Try(table, first, second) ?? throw Missing<T>(table.PathOf(first, second));

    /// <summary>Returns null if the table is missing, as for a stage that a client has made up.</summary>
    public T? Try<T>(Loader<T> table, int first = 0, int second = 0) where T : class, IAsset<T> =>
        Content.GetOptional<T>(table.PathOf(first, second)) ?? (table.Fallback is { } other ? Content.GetOptional<T>(table.PathOf(other, second)) : null);

    /// <summary>Table that only the client or only the server knows.</summary>
    public T Get<T>(string path) where T : class, IAsset<T> => Content.GetOptional<T>(path) ?? throw Missing<T>(path);

    /// <summary>Item with this type and id, or null.</summary>
    /// <param name="server">Server of the player: some items differ between servers.</param>
    public ItemRecord? Find(TypeResources type, int id, int server = 0) => ItemRecords.GetTable(type) is { } table ? Get(table, server)[id] : null;

    private static FileNotFoundException Missing<T>(string path) => new($"there is no {typeof(T).Name} \"{path}\"");
}
