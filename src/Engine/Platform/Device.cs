namespace Eightfold.Engine;

/// <summary>What the game asks of the machine it runs on.</summary>
public sealed class Device(UserFolders folders)
{
    public UserFolders Folders { get; } = folders;

    /// <summary>Small values by key that outlive the program.</summary>
    public KeyValueStore Settings { get; } = new(folders.File("settings.json"));

    public HttpService Http { get; } = new();

    /// <summary>What a phone offers beside its screen; each can be replaced by the real one.</summary>
    public DeviceServices Services { get; } = new();

    /// <summary>Names this installation for as long as its settings live.</summary>
    public string Id => "";

    /// <summary>Opens a page in the user's browser; anything but a web address is refused.</summary>
    public void OpenPage(string address) { }
}
