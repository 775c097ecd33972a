using System.ComponentModel;
using System.Diagnostics;
using System.Runtime.InteropServices;

namespace Eightfold.Engine;

/// <summary>What the game asks of the machine it runs on.</summary>
public sealed class Device
{
    private const string IdKey = "device_id";

    private string? _id;

    public Device(UserFolders folders)
    {
        Folders = folders;
        var (settings, key) = (Path.Combine(folders.Settings, "settings.json"), Path.Combine(folders.Settings, "device.key"));
        Vault = new Vault(key);
        Settings = new KeyValueStore(settings) { Saving = Vault.Keep };
        if ((FindClosed(settings) ?? FindClosed(key) ?? FindDamage(settings, key)) is not { } damaged) return;
        Damaged.Add(damaged);
        // Nobody becomes a stranger to his own device without being asked.
        Settings.Hold();
    }

    public UserFolders Folders { get; }

    /// <summary>Small values by key that outlive the program.</summary>
    public KeyValueStore Settings { get; }

    /// <summary>Seals what must not be read from the settings.</summary>
    public Vault Vault { get; }

    /// <summary>What the player has to decide about before he plays.</summary>
    public List<DamagedFile> Damaged { get; } = [];

    public HttpService Http { get; } = new();

    /// <summary>What a phone offers beside its screen; each can be replaced by the real one.</summary>
    public DeviceServices Services { get; } = new(new LocalServices());

    /// <summary>Names this installation for as long as its settings live. Who knows it can play as its guest: never log it.</summary>
    public string Id => _id ??= MakeId();

    /// <summary>What kind of machine it is.</summary>
    public string Model => RuntimeInformation.OSDescription;

    /// <summary>Opens a page in the user's browser; anything but a web address is refused.</summary>
    /// <returns>Whether there is one.</returns>
    public bool OpenPage(string address)
    {
        if (!Uri.TryCreate(address, UriKind.Absolute, out var page) || page.Scheme is not ("http" or "https"))
        {
            Log.Warning($"\"{address}\" is no web page");
            return false;
        }
        try
        {
            Process.Start(new ProcessStartInfo(page.AbsoluteUri) { UseShellExecute = true });
            return true;
        }
        catch (Exception error) when (error is Win32Exception or InvalidOperationException)
        {
            Log.Info($"no program opens web pages: {error.Message}");
            return false;
        }
    }

    /// <summary>Opens a file that the game has written, in the program that the user has for such files.</summary>
    public void OpenFile(string path) => Log.Guard(() => Process.Start(new ProcessStartInfo(path) { UseShellExecute = true }), "opening a file");

    /// <summary>It belongs to another user, as after a start with more rights than he has: his account is still in it.</summary>
    private static DamagedFile? FindClosed(string file)
    {
        try
        {
            File.OpenRead(file).Dispose();
        }
        catch (UnauthorizedAccessException error)
        {
            return new DamagedFile(file, null, Trouble: error.Message);
        }
        catch (IOException)
        {
            // It isn't there yet.
        }
        return null;
    }

    private DamagedFile? FindDamage(string settings, string key) =>
        Settings.IsHeld ? new DamagedFile(settings, BeginAnew)
            : Settings.Text(IdKey) is { Length: > 0 } known && (_id = Vault.Open(known)) is null ? new DamagedFile(key, BeginAnew)
            : null;

    private string MakeId()
    {
        var id = Guid.NewGuid().ToString("N");
        Keep(id);
        return id;
    }

    private void Keep(string id)
    {
        Settings.Set(IdKey, Vault.Seal(id));
        Settings.Save();
    }

    private void BeginAnew()
    {
        Vault.BeginAnew();
        Keep(Id);
        Settings.BeginAnew();
    }

    internal void End()
    {
        Settings.Save();
        Folders.End();
    }
}
