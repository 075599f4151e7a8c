/*
 * Answers the rating prompt in the settings and checks both what the server is told and what the
 * manager sees next. Prepared responses take the server's place, and the one for the rating
 * records the request in a local variable that the test waits for.
 */
using Vantrel.Core;

namespace Vantrel.Game.Tests;

public sealed class OpinionTests
{
    /// <summary>
    /// Answers are split at ", " and tapped in turn, so "Yes, Sure!, 4" means three taps.
    /// </summary>
    [Theory]
    [InlineData("No", "rating=1 is_redirected_to_store=0 set_disabled_till=0", "Please send your feedback")]
    [InlineData("Yes, Later", "rating=5 is_redirected_to_store=0 set_disabled_till=1", "Settings")]
    [InlineData("Yes, Sure!, 4", "rating=4 is_redirected_to_store=1 set_disabled_till=0", "Thank you!")]
    public void Answers_to_the_rating_prompt_are_reported_to_the_server(string answers, string told, string sees)
    {
        string heard = "";
        var play = new Play(new RealPage(
            new ToSettings(), (ApiHelper.SettingsPageData(), new SettingsData()), (ApiHelper.GetUserActiveQueries(), new SupportData()),
            new(ApiHelper.NotifyServerOfAppRating(0, false, false, "").Path, address =>
            {
                // Joins the first three form fields in the order sent, so their order matters too.
                heard = string.Join(" ", address.Form!.Take(3).Select(field => $"{field.Key}={field.Value}"));
                return new();
            })));
        play.Tap("Rate the game");
        foreach (string answer in answers.Split(", ")) play.Tap(answer);
        play.Until(() => heard == told);
        play.See(sees);
    }
}
