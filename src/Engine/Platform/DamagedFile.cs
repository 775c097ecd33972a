namespace Eightfold.Engine;

/// <summary>A file with the player's data that can't be read. It stays unchanged until the player has decided what to do.</summary>
/// <param name="StartOver">Moves the file aside and continues without it; null when there is no decision to make.</param>
/// <param name="BackupTime">Local time of the backup that has replaced the file; null if the backup is unusable too.</param>
/// <param name="AccessError">
/// Error message of the system if the file can't be accessed. The file is probably intact, and the player has to
/// restart the program. Also set if nothing can be saved in a folder; <c>StartOver</c> then tries again. Null for a
/// damaged file.
/// </param>
public sealed record DamagedFile(string Path, Action? StartOver, DateTime? BackupTime = null, string? AccessError = null);

/// <summary>Thrown when neither a file nor its backup can be read.</summary>
public sealed class DamagedFileException(string path)
    : Exception($"{path} is damaged, and so is its copy. Put a good one in its place, or move it away to begin anew.")
{
    public string Path => path;
}
