namespace Eightfold.Engine;

/// <summary>A file with the player's data that can't be read. It stays unchanged until the player has decided what to do.</summary>
/// <param name="StartOver">Moves the file aside and continues without it; null when there is no decision to make.</param>
/// <param name="BackupTime">Time of the backup that has replaced the file; null if the backup is unusable too.</param>
/// <param name="AccessError">
/// Error message if a file may be intact but can't be accessed, or if nothing can be saved in a folder; null for a
/// damaged file. For a folder, <c>StartOver</c> tries again. For a file, the player has to restart the program.
/// </param>
public sealed record DamagedFile(string Path, Action? StartOver, DateTime? BackupTime = null, string? AccessError = null);

/// <summary>Thrown when neither a file nor its backup can be read.</summary>
public sealed class DamagedFileException(string path)
    : Exception($"{path} is damaged, and so is its copy. Put a good one in its place, or move it away to begin anew.")
{
    public string Path => path;
}
