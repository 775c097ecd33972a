namespace Eightfold.Engine;

/// <summary>Opinions in the store.</summary>
public interface IReview
{
    /// <summary>Asks for stars inside the game; nobody learns what was given.</summary>
    void Ask(Action done);

    /// <summary>Opens the store's page of a program.</summary>
    void OpenPage(string program);
}
