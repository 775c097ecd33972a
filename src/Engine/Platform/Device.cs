using System.Diagnostics;
using System.Runtime.InteropServices;

namespace Eightfold.Engine;

/// <summary>What the game asks of the machine it runs on.</summary>
public sealed class Device(UserFolders folders)
{
    private const string IdKey = "device_id";

    private string? _id;

    public UserFolders Folders { get; } = folders;

    /// <summary>Small values by key that outlive the program.</summary>
    public KeyValueStore Settings { get; } = new(Path.Combine(folders.Settings, "settings.json"));

    /// <summary>Seals what must not be read from the settings.</summary>
    public Vault Vault { get; } = new(Path.Combine(folders.Settings, "device.key"));

    public HttpService Http { get; } = new();

    /// <summary>What a phone offers beside its screen; each can be replaced by the real one.</summary>
    public DeviceServices Services { get; } = new(new LocalServices());

    /// <summary>Names this installation for as long as its settings live. Who knows it can play as its guest: never log it.</summary>
    public string Id => _id ??= Vault.Open(Settings.Text(IdKey)) ?? MakeId();

    /// <summary>What kind of machine it is.</summary>
    public string Model => RuntimeInformation.OSDescription;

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

    private string MakeId()
    {
        var id = Guid.NewGuid().ToString("N");
        Settings.Set(IdKey, Vault.Seal(id));
        Settings.Save();
        return id;
    }

    internal void End()
    {
        Settings.Save();
        Folders.End();
    }
}
