/*
 * Connects the support page to the world's support desk, which keeps the questions. Each handler
 * passes the manager along with the request, and Write turns a stored question into the record
 * that the page reads.
 */
namespace Vantrel.Server;

/// <summary>The support page: a manager's questions, and whether they are resolved.</summary>
sealed class SupportArea : Area
{
    public SupportArea(World world) : base(world)
    {
        On(ApiHelper.getUserActiveQueries, manager => new SupportData { user_query_records_data = world.SupportDesk.Of(manager).ConvertAll(Write) });
        On(ApiHelper.recordUserQuery, Ask);
        On<int>(ApiHelper.markUserActiveQueryResolved, Resolve);
    }

    _ResponseDataModel Ask(Manager manager)
    {
        world.SupportDesk.Ask(manager, call.Form["category"], call.Form["issue"]);
        return new() { message = "Your question is kept." };
    }

    _ResponseDataModel Resolve(Manager manager, int id)
    {
        world.SupportDesk.Resolve(manager, id);
        return new();
    }

    /// <summary>
    /// The stored yes or no becomes one of two status constants, so a question is either active or
    /// resolved for the page.
    /// </summary>
    static ActiveQueryData Write(SupportQuestion question) => new()
    {
        id = question.id, issue = question.Text, category = question.Category, chat_box_id = question.ChatBox,
        status = question.IsResolved ? ActiveQueryData.Resolved : ActiveQueryData.Active,
    };
}
