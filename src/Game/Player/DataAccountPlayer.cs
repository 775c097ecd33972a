namespace Eightfold;

/// <summary>
/// The client's copy of the account. Each part is null until the server has sent it, and is replaced whole when it is
/// sent again: read it here each time and keep no reference.
/// </summary>
public static class DataAccountPlayer
{
    public static PlayerBasicInfo? PlayerBasicInfo { get; set; }

    public static PlayerHeroes? PlayerHeroes { get; set; }

    public static PlayerInventory? PlayerInventory { get; set; }

    public static PlayerPets? PlayerPets { get; set; }

    /// <summary>This device's own record; there always is one.</summary>
    public static PlayerLocalData PlayerLocalData { get; } = new();

    /// <summary>Writes <see cref="PlayerLocalData"/> to the disk.</summary>
    public static void SaveDataLocal() => throw new NotImplementedException();

    /// <summary>Logs out on this device.</summary>
    public static void ClearDataLocal() => throw new NotImplementedException();
}
