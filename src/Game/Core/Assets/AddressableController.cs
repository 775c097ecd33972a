namespace Eightfold;

/// <summary>
/// Loads all sprites of a folder by its key, such as "pet/avatar". On desktops, all sprites are installed with the
/// program, so nothing has to be downloaded.
/// </summary>
public sealed class AddressableController : SingletonMonoDontDestroy<AddressableController>
{
    private const string ArtFolder = "art/";
    private const string FileExtension = ".svg";

    private ILookup<string, string> _catalogue = null!;

    public bool IsFinishDownload { get; private set; }

    /// <summary>Reads the list of sprites again.</summary>
    public void InitData()
    {
        var names = World.Assets.FindFiles(ArtFolder, FileExtension).Select(file => file[ArtFolder.Length..^FileExtension.Length]);
        _catalogue = names.ToLookup(name => name[..Math.Max(0, name.LastIndexOf('/'))]);
        IsFinishDownload = true;
    }

    /// <summary>Passes the sprites of a folder to the callback. If there are none, the callback isn't called.</summary>
    public static void LoadSpriteAtlas(string key, Action<IReadOnlyList<Sprite>> onSucceeded)
    {
        if (Instance._catalogue[key].Select(World.Assets.Sprite).OfType<Sprite>().ToList() is { Count: > 0 } sheet) onSucceeded(sheet);
        else Log.Error($"SpriteAtlas Order: {key} but Addressable not have!");
    }

    protected override void OnCreated() => InitData();
}
