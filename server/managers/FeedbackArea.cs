/*
 * Registers, on construction, the handlers that pass a manager's ratings and contact details from
 * the client's calls to World.Opinions and World.Contacts.
 */
namespace Vantrel.Server;

/// <summary>The operations by which managers rate the game, and give the server's operator their contact details.</summary>
sealed class FeedbackArea : Area
{
    public FeedbackArea(World world) : base(world)
    {
        // Only the lambda's own parameters, stars and isLater, reach the handler; the constants
        // merely complete the call.
        On((int stars, bool isLater) => ApiHelper.NotifyServerOfAppRating(stars, true, isLater, ""))
            .Answer((manager, stars, isLater) => Do(() => World.Opinions.Note(manager, stars, isLater)));
        On(ApiHelper.SendRateUsButtonClickedData).Answer((manager, answer) => Do(() => World.Opinions.Answer(manager, answer)));
        // The text that Tell returns becomes the response's message, so this handler doesn't use
        // Do.
        On((string code, string number, string email) => ApiHelper.StoreUserContactDetails(0, code, number, email))
            .Answer((manager, code, number, email) => new() { Message = World.Contacts.Tell(manager, code, number, email) });
        On(ApiHelper.MakeUserSkippedUserContactDetails).Answer(manager => Do(() => World.Contacts.Skip(manager)));
    }
}
