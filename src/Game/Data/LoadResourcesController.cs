namespace Eightfold;

/// <summary>
/// Finds every configuration, template, sprite and sound of the game by folder and file name. One for each scene:
/// what it looked up it remembers until the scene ends, also what it didn't find.
/// </summary>
public sealed class LoadResourcesController : SingletonMono<LoadResourcesController>
{
    /// <summary>By folder, then by file: asking again makes no new text.</summary>
    private readonly Dictionary<(string Folder, string File), object?> _found = [];

    /// <summary>The asset, or null. Ask for one file always as the same type.</summary>
    public T? Load<T>(string path, string fileName) where T : class, IAsset<T>
    {
        if (!_found.TryGetValue((path, fileName), out var found))
            _found[(path, fileName)] = found = World.Assets.Get<T>(Join(path, fileName));
        return found as T;
    }

    private static string Join(string path, string fileName) =>
        path.Length == 0 || path.EndsWith('/') ? path + fileName : $"{path}/{fileName}";
}
