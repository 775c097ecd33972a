namespace Eightfold;

/// <summary>
/// The tables that accounts are counted by, and the time. What a reward, a price, a level or an hour does to an account
/// stands in this folder, once: the server calls it after its checks, the client when the server has agreed.
/// </summary>
/// <param name="Now">By the server's clock, in seconds since 1970.</param>
public readonly record struct RuleBook(AssetStore Content, long Now)
{
    public BasicInfoConfig Account => Get(Loaders.BasicInfoConfig);

    public SkillConfig Skills => Get(Loaders.SkillConfig);

    public T Get<T>(Loader<T> table, int first = 0, int second = 0) where T : class, IAsset<T> =>
        Try(table, first, second) ?? throw Missing<T>(table.PathOf(first, second));

    /// <summary>The same where it may well be missing, as for a stage that somebody made up.</summary>
    public T? Try<T>(Loader<T> table, int first = 0, int second = 0) where T : class, IAsset<T> =>
        Content.Try<T>(table.PathOf(first, second)) ?? (table.Instead is { } other ? Content.Try<T>(table.PathOf(other, second)) : null);

    /// <summary>A table that only one side knows.</summary>
    public T Get<T>(string path) where T : class, IAsset<T> => Content.Try<T>(path) ?? throw Missing<T>(path);

    /// <summary>A thing as the tables have it, or null.</summary>
    /// <param name="server">Whose player asks: gifts of choice differ from one to another.</param>
    public ItemRecord? Find(TypeResources type, int id, int server = 0) => ItemRecords.TableOf(type) is { } table ? Get(table, server)[id] : null;

    private static FileNotFoundException Missing<T>(string path) => new($"there is no {typeof(T).Name} \"{path}\"");
}
