namespace Eightfold.Engine;

/// <summary>The system's share dialog.</summary>
public interface IShare
{
    void Share(string subject, string text, string? imagePath = null);
}
