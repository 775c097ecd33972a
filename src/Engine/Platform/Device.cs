using System.Diagnostics;

namespace Eightfold.Engine;

/// <summary>What the game asks of the machine it runs on.</summary>
public sealed class Device(UserFolders folders)
{
    private const string IdKey = "device_id";

    public UserFolders Folders { get; } = folders;

    /// <summary>Small values by key that outlive the program.</summary>
    public KeyValueStore Settings { get; } = new(Path.Combine(folders.Settings, "settings.json"));

    public HttpService Http { get; } = new();

    /// <summary>What a phone offers beside its screen; each can be replaced by the real one.</summary>
    public DeviceServices Services { get; } = new();

    /// <summary>Names this installation for as long as its settings live.</summary>
    public string Id
    {
        get
        {
            if (Settings.Text(IdKey) is { Length: > 0 } known) return known;
            Settings.Set(IdKey, Guid.NewGuid().ToString("N"));
            Settings.Save();
            return Settings.Text(IdKey);
        }
    }

    /// <summary>Opens a page in the user's browser; anything but a web address is refused.</summary>
    public void OpenPage(string address)
    {
        if (!Uri.TryCreate(address, UriKind.Absolute, out var page) || page.Scheme is not ("http" or "https"))
        {
            Log.Warning($"\"{address}\" is no web page");
            return;
        }
        Log.Guard(() => Process.Start(new ProcessStartInfo(page.AbsoluteUri) { UseShellExecute = true }), "opening a web page");
    }

    internal void End()
    {
        Settings.Save();
        Folders.End();
    }
}
