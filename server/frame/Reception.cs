/*
 * Takes each request through three steps: ProcessRequestAsync reads the query and the form, Answer
 * looks up the operation by its path, and Run carries it out while the world's gate is held. Run
 * treats the operation as one transaction, which ends in Commit if it returns and in Undo if it
 * throws. Refusals and faults caught there still become JSON answers with a status and a message.
 */
using Microsoft.AspNetCore.Hosting.Server;
using Microsoft.AspNetCore.Http;
using Microsoft.AspNetCore.Http.Features;

namespace Vantrel.Server;

/// <summary>
/// Takes in requests and answers each as JSON: with what its operation has found or done, or with words that a manager
/// understands. Queries hold tokens, so they are never logged.
/// </summary>
sealed class Reception(World world, IEnumerable<Area> areas, Action<string> log) : IHttpApplication<HttpContext>
{
    /// <summary>
    /// ToDictionary throws if two areas use the same path, so a duplicate shows up when the
    /// reception is constructed, not when a request arrives.
    /// </summary>
    readonly Dictionary<string, Func<Call, _ResponseDataModel>> operations =
        areas.SelectMany(area => area.Operations).ToDictionary();

    public HttpContext CreateContext(IFeatureCollection request) => new DefaultHttpContext(request);

    public void DisposeContext(HttpContext context, Exception? fault) { }

    public async Task ProcessRequestAsync(HttpContext context)
    {
        try
        {
            var request = context.Request;
            // The form is read before Answer takes the lock, so a slow upload doesn't keep other
            // requests from the world.
            var form = request.HasFormContentType ? await request.ReadFormAsync() : FormCollection.Empty;
            string answer = Answer(request.Path.ToUriComponent(), new Call(new(request.Query), new(form)));
            context.Response.ContentType = "application/json; charset=utf-8";
            await context.Response.WriteAsync(answer, context.RequestAborted);
        }
        catch (Exception e) when (e is BadHttpRequestException or InvalidDataException or IOException or OperationCanceledException)
        {
            // Once the response has started, its status can't be changed any more.
            if (!context.Response.HasStarted) context.Response.StatusCode = StatusCodes.Status400BadRequest;
        }
    }

    string Answer(string path, Call call)
    {
        if (!operations.TryGetValue(path, out var operation))
        {
            log($"Not built yet: {path}");
            return Failed("NOT_BUILT", "This part of the game isn't open yet.").encodeToJSON();
        }
        // The answer is also encoded inside the lock, so no other request can change the world in
        // the meantime.
        lock (world.Gate) return Run(path, operation, call).encodeToJSON();
    }

    _ResponseDataModel Run(string path, Func<Call, _ResponseDataModel> operation, Call call)
    {
        try
        {
            world.MoveOn(somebody_asks: true);
            call.Manager = Session.Find(world.Managers, call.Query["auth_token"]);
            // Clearing the mark is committed before the operation runs, so an Undo after a refusal
            // doesn't bring it back.
            if (call.Manager is { FoundersMark: not "" } founder)
            {
                world.Managers.Change(founder).FoundersMark = "";
                world.Commit();
            }
            var answer = operation(call);
            answer.status ??= "SUCCESS";
            // The summary is made after the operation, so it already shows what the operation has
            // changed.
            if (call.Manager != null) answer.current_user_data = Summaries.Create(call.Manager, world);
            world.Commit();
            return answer;
        }
        catch (Refusal refusal)
        {
            world.Undo();
            return Failed(refusal.Status, refusal.Message);
        }
        catch (Exception fault)
        {
            log($"{path} has failed: {fault}");
            world.Undo();
            return Failed("SERVER_FAULT", "Something went wrong on the server. Nothing has changed, please try again!");
        }
    }

    static _ResponseDataModel Failed(string status, string message) => new() { status = status, message = message };
}
