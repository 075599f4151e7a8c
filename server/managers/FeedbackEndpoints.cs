/*
 * Maps the client's calls about ratings and contact details to World.Opinions and World.Contacts,
 * which do the work, while the constructor only sets up the routes.
 */
namespace Vantrel.Server;

/// <summary>
/// The operations with which managers rate the game, and give the server's operator their contact details.
/// </summary>
sealed class FeedbackEndpoints : Endpoints
{
    public FeedbackEndpoints(World world)
        : base(world)
    {
        Map((int stars, bool isLater) => ApiHelper.SubmitAppRating(stars, true, isLater, ""))
            .To((manager, stars, isLater) => RespondAfter(() => World.Opinions.Record(manager, stars, isLater)));
        Map(ApiHelper.SendRatingAnswer)
            .To((manager, answer) => RespondAfter(() => World.Opinions.Answer(manager, answer)));
        // Save's text, such as "Saved!", must reach the manager, hence no RespondAfter. Nine
        // digits with +91 throw a Refusal before anything is stored.
        Map((string code, string number, string email) => ApiHelper.StoreUserContactDetails(0, code, number, email))
            .To(
                (manager, code, number, email) => new() { Message = World.Contacts.Save(manager, code, number, email) }
            );
        // Skipping sets only IsAsked, so an unpaid reward can still be earned later.
        Map(ApiHelper.SkipContactDetails).To(manager => RespondAfter(() => World.Contacts.Skip(manager)));
    }
}
