/*
 * Registers one answer for each API call about shirts and press releases. Short answers are
 * written in the constructor, while Wear checks and changes the shirt, and Write turns a story
 * into its card for both the list and the single view. Stories themselves are found, published and
 * reported through World.PressOffice.
 */
namespace Vantrel.Server;

/// <summary>The operations for a club's shirt and press releases. Only members can change them, but all managers can read the press.</summary>
sealed class PressArea : Area
{
    /// <summary>The age in seconds up to which a date is written without the year.</summary>
    const int Recent = 300 * 24 * 3600;

    public PressArea(World world) : base(world)
    {
        On(ApiHelper.MarketingDepartmentActivity).Answer(manager => new()
        {
            JerseyType = ClubOf(manager).JerseyType, ClubLogoUrl = ClubOf(manager).Logo,
        });
        On(ApiHelper.SaveJerseyType).Answer(Wear);
        On(ApiHelper.PressReleaseActivity).Answer((manager, clubId) =>
        {
            var club = FindClub(clubId);
            // The result isn't used, so a block can only stop the answer by an exception. Keep
            // this before the stories are read.
            World.Blocks.Respect(manager, World.Managers[club.ManagerId]);
            return new() { PressReleasesList = [.. World.PressOffice.Of(club).Select(Write)], Team = TeamCards.Create(club, World) };
        });
        On(ApiHelper.GetPressReleaseData).Answer((manager, id) =>
        {
            var story = World.PressOffice.Find(id);
            World.Blocks.Respect(manager, World.Managers[story.ManagerId]);
            return new() { PressRelease = Write(story), Team = TeamCards.Create(World.Clubs[story.ClubId], World) };
        });
        On(ApiHelper.NewPressRelease).Answer((manager, title, text) =>
        {
            MembersOnly(manager);
            World.PressOffice.Publish(manager, title, text);
            return new() { Message = "It's in the papers!" };
        });
        On(ApiHelper.ReportPressRelease).Answer((manager, id) =>
            Do(() => World.PressOffice.Report(manager, World.PressOffice.Find(id)), "Thank you. Whoever runs this server will look at it."));
    }

    ResponseDataModel Wear(Manager manager, int jersey)
    {
        MembersOnly(manager);
        // Shirts are numbered from 0, so the count itself is already out of range.
        if (jersey is < 0 or >= ComputerClubs.Jerseys) throw new Refusal("There is no such shirt.");
        World.Clubs.Change(ClubOf(manager)).JerseyType = jersey;
        return new();
    }

    /// <summary>
    /// A story exactly 300 days old already gets the year. Below that, day and month are
    /// unambiguous, because less than a year has passed.
    /// </summary>
    PressRelease Write(PressStory story) => new()
    {
        Id = story.Id, Title = story.Title, Content = story.Text,
        Date = World.Clock.DateOf(story.At, World.Clock.Unix - story.At < Recent ? "ddd d MMM" : "d MMM yyyy"),
    };
}
