using System.ComponentModel;
using System.Diagnostics;
using System.Runtime.InteropServices;

namespace Eightfold.Engine;

/// <summary>Services of the machine on which the game runs.</summary>
public sealed class Device
{
    private const string IdKey = "device_id";

    private string? _id;

    public Device(UserFolders folders)
    {
        Folders = folders;
        var (settingsPath, keyPath) = (Path.Combine(folders.Settings, "settings.json"), Path.Combine(folders.Settings, "device.key"));
        Vault = new Vault(keyPath);
        Settings = new KeyValueStore(settingsPath) { BeforeSave = Vault.SaveKey };
        if ((FindInaccessible(settingsPath) ?? FindInaccessible(keyPath) ?? FindDamage(settingsPath, keyPath)) is not { } damaged) return;
        DamagedFiles.Add(damaged);
        // With a new id the player would lose the account, so nothing is overwritten without a decision.
        Settings.SuspendSaving();
    }

    public UserFolders Folders { get; }

    /// <summary>Small values that are kept between runs.</summary>
    public KeyValueStore Settings { get; }

    /// <summary>Encrypts secrets in the settings.</summary>
    public Vault Vault { get; }

    /// <summary>Files that can't be read. The player has to decide about them before the game starts.</summary>
    public List<DamagedFile> DamagedFiles { get; } = [];

    public HttpService Http { get; } = new();

    /// <summary>
    /// Platform services of a phone, such as in-app purchases and push notifications. Each can be replaced by a real
    /// implementation.
    /// </summary>
    public DeviceServices Services { get; } = new(new LocalServices());

    /// <summary>Unique id of this installation, as long as its settings exist. It gives access to the guest account: never log it.</summary>
    public string Id => _id ??= CreateId();

    /// <summary>Name of the operating system.</summary>
    public string SystemName => RuntimeInformation.OSDescription;

    /// <summary>Opens a web page in the user's browser. Any other address is refused.</summary>
    /// <returns>Whether there is a browser.</returns>
    public bool OpenPage(string address)
    {
        if (!Uri.TryCreate(address, UriKind.Absolute, out var page) || page.Scheme is not ("http" or "https"))
        {
            Log.Warning($"\"{address}\" isn't a web address");
            return false;
        }
        try
        {
            Process.Start(new ProcessStartInfo(page.AbsoluteUri) { UseShellExecute = true });
            return true;
        }
        catch (Exception error) when (error is Win32Exception or InvalidOperationException)
        {
            Log.Info($"can't open a browser: {error.Message}");
            return false;
        }
    }

    /// <summary>Opens a file that the game has written, in the user's default program for it.</summary>
    public void OpenFile(string path) => Log.Guard(() => Process.Start(new ProcessStartInfo(path) { UseShellExecute = true }), "opening a file");

    /// <summary>
    /// Detects a file that belongs to another user, for example because the game once ran with elevated rights, or that
    /// another program has locked. Its data is probably intact.
    /// </summary>
    private static DamagedFile? FindInaccessible(string file)
    {
        try
        {
            File.OpenRead(file).Dispose();
        }
        catch (Exception error) when (error is UnauthorizedAccessException || error is IOException locked && SafeFile.IsLocked(locked))
        {
            return new DamagedFile(file, null, AccessError: error.Message);
        }
        catch (IOException)
        {
            // The file doesn't exist yet.
        }
        return null;
    }

    private DamagedFile? FindDamage(string settingsPath, string keyPath) =>
        Settings.IsSavingSuspended ? new DamagedFile(settingsPath, StartOver)
            : Settings.GetText(IdKey) is { Length: > 0 } encryptedId && (_id = Vault.Decrypt(encryptedId)) is null ? new DamagedFile(keyPath, StartOver)
            : null;

    private string CreateId()
    {
        var id = Guid.NewGuid().ToString("N");
        SaveId(id);
        return id;
    }

    private void SaveId(string id)
    {
        Settings.Set(IdKey, Vault.Encrypt(id));
        Settings.Save();
    }

    private void StartOver()
    {
        Vault.ReplaceDamagedKey();
        SaveId(Id);
        Settings.StartOver();
    }

    internal void Shutdown()
    {
        Settings.Save();
        Folders.DeleteTemporary();
    }
}
