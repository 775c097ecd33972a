namespace Eightfold.Engine;

/// <summary>Ratings in the app store.</summary>
public interface IReview
{
    /// <summary>Asks the player to rate the game without leaving it. The rating isn't reported.</summary>
    void RequestRating(Action done);

    /// <summary>Opens the page of an app in the app store.</summary>
    void OpenStorePage(string app);
}
