namespace Eightfold.Engine;

/// <summary>The sheet on which the player picks whom to send something to.</summary>
public interface IShare
{
    void Share(string subject, string text, string? picturePath = null);
}
