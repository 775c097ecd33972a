namespace Eightfold;

/// <summary>
/// Whole sheets of pictures by their keys: "pet/avatar". On desktops all of them come with the program, so that nothing
/// is left to fetch once the catalogue is known.
/// </summary>
public sealed class AddressableController : SingletonMonoDontDestroy<AddressableController>
{
    private const string Art = "art/";
    private const string Ending = ".svg";

    private ILookup<string, string> _catalogue = null!;

    public bool IsFinishDownload { get; private set; }

    /// <summary>Reads the catalogue anew.</summary>
    public void InitData()
    {
        var names = World.Assets.Files(Art, Ending).Select(file => file[Art.Length..^Ending.Length]);
        _catalogue = names.ToLookup(name => name[..Math.Max(0, name.LastIndexOf('/'))]);
        IsFinishDownload = true;
    }

    /// <summary>Calls nobody for a sheet that isn't there.</summary>
    public static void LoadSpriteAtlas(string key, Action<IReadOnlyList<Sprite>> onSucceeded)
    {
        if (Instance._catalogue[key].Select(World.Assets.Sprite).OfType<Sprite>().ToList() is { Count: > 0 } sheet) onSucceeded(sheet);
        else Log.Error($"SpriteAtlas Order: {key} but Addressable not have!");
    }

    protected override void OnCreated() => InitData();
}
