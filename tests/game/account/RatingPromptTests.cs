using Vantrel.Core;

namespace Vantrel.Game.Tests;

public sealed class RatingPromptTests
{
    /// <summary>
    /// The game asks whether the manager likes it. Those who do are asked to rate it from 1 to 5, now or later.
    /// </summary>
    /// <param name="answers">The buttons that the manager presses, one after the other.</param>
    /// <param name="expectedReport">The form that the game sends to the server.</param>
    /// <param name="nextText">What the manager sees afterwards.</param>
    [Theory]
    [InlineData(new[] { "No" }, "rating=1 is_redirected_to_store=0 set_disabled_till=0", "Please send your feedback")]
    [InlineData(new[] { "Yes", "Later" }, "rating=5 is_redirected_to_store=0 set_disabled_till=1", "Settings")]
    [InlineData(new[] { "Yes", "Sure!", "4" }, "rating=4 is_redirected_to_store=1 set_disabled_till=0", "Thank you!")]
    public void Answers_to_the_rating_prompt_are_reported_to_the_server(
        string[] answers,
        string expectedReport,
        string nextText
    )
    {
        string report = "";
        var ratingRequest = new CannedAnswer(ApiHelper.SubmitAppRating(0, false, false, "").Path, request =>
        {
            report = string.Join(" ", request.Form!.Take(3).Select(field => $"{field.Key}={field.Value}"));
            return new();
        });
        var driver = OpenSettings(ratingRequest);

        driver.Tap("Rate the game");
        foreach (string answer in answers)
            driver.Tap(answer);

        driver.WaitUntil(() => report == expectedReport);
        driver.See(nextText);
    }

    static ScreenDriver OpenSettings(CannedAnswer ratingRequest) =>
        new(
            new GamePage(
                new ToSettings(),
                (ApiHelper.GetSettings(), new SettingsData()),
                (ApiHelper.GetSupportQuestions(), new SupportData()),
                ratingRequest
            )
        );
}
