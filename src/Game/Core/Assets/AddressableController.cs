namespace Eightfold;

/// <summary>
/// Loads all sprites of a folder by its key, such as "pet/avatar". On desktops, all sprites are installed with the
/// program, so nothing has to be downloaded.
/// </summary>
public sealed class AddressableController : PersistentSingleton<AddressableController>
{
    private const string ArtFolder = "art/";
    private const string FileExtension = ".svg";

    private ILookup<string, string> _spritesByFolder = null!;

    public bool IsReady { get; private set; }

    /// <summary>Reads the list of sprites again.</summary>
    public void ReadSpriteList()
    {
        var names = World.Assets.FindFiles(ArtFolder, FileExtension).Select(file => file[ArtFolder.Length..^FileExtension.Length]);
        _spritesByFolder = names.ToLookup(name => name[..Math.Max(0, name.LastIndexOf('/'))]);
        IsReady = true;
    }

    /// <summary>Passes the sprites of a folder to the callback. If there are none, the callback isn't called.</summary>
    public static void LoadFolder(string folder, Action<IReadOnlyList<Sprite>> onLoaded)
    {
        if (Instance._spritesByFolder[folder].Select(World.Assets.Sprite).OfType<Sprite>().ToList() is { Count: > 0 } sprites) onLoaded(sprites);
        else Log.Error($"SpriteAtlas Order: {folder} but Addressable not have!");
    }

    protected override void OnCreated() => ReadSpriteList();
}
