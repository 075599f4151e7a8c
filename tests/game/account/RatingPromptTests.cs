using Vantrel.Core;

namespace Vantrel.Game.Tests;

public sealed class RatingPromptTests
{
    [Theory]
    [InlineData("No", "rating=1 is_redirected_to_store=0 set_disabled_till=0", "Please send your feedback")]
    [InlineData("Yes, Later", "rating=5 is_redirected_to_store=0 set_disabled_till=1", "Settings")]
    [InlineData("Yes, Sure!, 4", "rating=4 is_redirected_to_store=1 set_disabled_till=0", "Thank you!")]
    public void Answers_to_the_rating_prompt_are_reported_to_the_server(
        string answers,
        string expectedReport,
        string nextText
    )
    {
        string report = "";
        var driver = new ScreenDriver(
            new GamePage(
                new ToSettings(),
                (ApiHelper.GetSettings(), new SettingsData()),
                (ApiHelper.GetSupportQuestions(), new SupportData()),
                new(ApiHelper.SubmitAppRating(0, false, false, "").Path, request =>
                {
                    report = string.Join(" ", request.Form!.Take(3).Select(field => $"{field.Key}={field.Value}"));
                    return new();
                })
            )
        );
        driver.Tap("Rate the game");
        foreach (string answer in answers.Split(", "))
            driver.Tap(answer);
        driver.WaitUntil(() => report == expectedReport);
        driver.See(nextText);
    }
}
