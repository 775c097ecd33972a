namespace Eightfold;

/// <summary>
/// Game tables and current time, for the rules that client and server share. The server applies a rule after its
/// checks. The client applies it once the server has confirmed the request.
/// </summary>
/// <param name="Now">Server time, in seconds since 1970.</param>
public readonly record struct RuleBook(AssetStore Content, long Now)
{
    public BasicInfoConfig AccountRules => Get(AssetPaths.BasicInfoConfig);

    public SkillConfig Skills => Get(AssetPaths.SkillConfig);

    /// <summary>Returns a table. The ids replace the placeholders in its path.</summary>
    public T Get<T>(AssetPath<T> table, int firstId = 0, int secondId = 0) where T : class, IAsset<T> =>
        GetOptional(table, firstId, secondId) ?? throw CreateMissingException<T>(table.PathOf(firstId, secondId));

    /// <summary>Returns null if the table is missing, which is possible for ids that a client sends.</summary>
    public T? GetOptional<T>(AssetPath<T> table, int firstId = 0, int secondId = 0) where T : class, IAsset<T> =>
        Content.GetOptional<T>(table.PathOf(firstId, secondId))
            ?? (table.FallbackId is { } fallback ? Content.GetOptional<T>(table.PathOf(fallback, secondId)) : null);

    /// <summary>Returns the table in a file, for tables that have no <see cref="AssetPath"/>.</summary>
    public T Get<T>(string path) where T : class, IAsset<T> => Content.GetOptional<T>(path) ?? throw CreateMissingException<T>(path);

    /// <summary>Item with this type and id, or null.</summary>
    /// <param name="serverId">Id of the player's server. Some items differ between servers.</param>
    public ItemRecord? Find(ResourceType type, int id, int serverId = 0) => ItemRecords.GetTable(type) is { } table ? Get(table, serverId)[id] : null;

    private static FileNotFoundException CreateMissingException<T>(string path) => new($"there is no {typeof(T).Name} \"{path}\"");
}
