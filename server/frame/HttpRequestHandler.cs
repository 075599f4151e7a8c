using System.Buffers;
using System.IO.Compression;
using System.Net;
using System.Runtime.ExceptionServices;
using Microsoft.AspNetCore.Connections.Features;
using Microsoft.AspNetCore.Hosting.Server;
using Microsoft.AspNetCore.Http;
using Microsoft.AspNetCore.Http.Features;

namespace Vantrel.Server;

/// <summary>
/// Answers each request with JSON: the result of its operation, or an error message that a manager understands. Query
/// strings contain session tokens, so they are never logged.
/// </summary>
sealed class HttpRequestHandler(World world, IEnumerable<Endpoints> endpoints, Action<string> log)
    : IHttpApplication<HttpContext>
{
    /// <summary>Responses up to this size aren't compressed, because they wouldn't arrive any sooner.</summary>
    const int MaxUncompressedBytes = 4096;

    readonly Dictionary<string, Func<Call, ApiResponse>> operations = endpoints
        .SelectMany(feature => feature.Operations)
        .ToDictionary();

    readonly FairLock fairLock = new(TimeProvider.System);
    readonly RecentAnswers recentAnswers = new();

    /// <summary>Keeps uploaded files in memory instead of writing them to the disk, as their size is limited.</summary>
    static readonly FormOptions limits = new()
    {
        MultipartBodyLengthLimit = Upload.MaxBytes,
        MemoryBufferThreshold = Upload.MaxBytes,
    };

    public HttpContext CreateContext(IFeatureCollection request) => new DefaultHttpContext(request);

    public void DisposeContext(HttpContext context, Exception? fault) { }

    public async Task ProcessRequestAsync(HttpContext context)
    {
        try
        {
            var client = ClientOf(context);
            if (context.Request.Path == GameConnections.Path)
            {
                await ServeConnection(context, client);
                return;
            }
            var call = await ReadCall(context);
            var answer = await Answer(context.Request.Path.ToUriComponent(), call, client);
            await Respond(context, answer);
        }
        catch (Exception e)
            when (e
                    is BadHttpRequestException
                        or InvalidDataException
                        or IOException
                        or OperationCanceledException
                        or ArgumentException
                        or NotSupportedException
            )
        {
            if (!context.Response.HasStarted)
                context.Response.StatusCode = StatusCodes.Status400BadRequest;
        }
    }

    Task ServeConnection(HttpContext context, LockClient client) =>
        world.Connections.Serve(context, action => RunInTurn(client, () =>
            {
                action();
                return true;
            }));

    static async Task<Call> ReadCall(HttpContext context)
    {
        var request = context.Request;
        var form = request.HasFormContentType ? await request.ReadFormAsync(limits) : FormCollection.Empty;
        return new(
            new(request.Query),
            new(form),
            [.. form.Files.Select(Upload.Create)],
            context.Connection.RemoteIpAddress
        );
    }

    static async Task Respond(HttpContext context, ReadOnlyMemory<byte> answer)
    {
        var response = context.Response;
        bool isLong = answer.Length > MaxUncompressedBytes;
        if (isLong && IsRemote(context) && AcceptsBrotli(context.Request))
            answer = Compress(answer, response);
        response.ContentType = "application/json; charset=utf-8";
        response.ContentLength = answer.Length;
        await response.Body.WriteAsync(answer, context.RequestAborted);
    }

    static bool IsRemote(HttpContext context) =>
        context.Connection.RemoteIpAddress is { } address && !IPAddress.IsLoopback(address);

    static bool AcceptsBrotli(HttpRequest request) =>
        request.GetTypedHeaders().AcceptEncoding.Any(coding => coding.Value == "br" && coding.Quality != 0);

    /// <summary>
    /// Compresses a response. A ranking, for instance, shrinks to a twentieth of its size, and arrives after one
    /// network round trip instead of five.
    /// </summary>
    static ReadOnlyMemory<byte> Compress(ReadOnlyMemory<byte> answer, HttpResponse response)
    {
        var compressed = new byte[BrotliEncoder.GetMaxCompressedLength(answer.Length)];
        if (!BrotliEncoder.TryCompress(answer.Span, compressed, out int length, quality: 3, window: 20))
            return answer;
        response.Headers.ContentEncoding = "br";
        return compressed.AsMemory(0, length);
    }

    static LockClient ClientOf(HttpContext context)
    {
        if (context.Features.Get<IConnectionItemsFeature>()?.Items is not { } items)
            return new();
        if (items.TryGetValue(typeof(LockClient), out object? existing))
            return (LockClient)existing!;
        var client = new LockClient();
        items[typeof(LockClient)] = client;
        return client;
    }

    async Task<ReadOnlyMemory<byte>> Answer(string path, Call call, LockClient client)
    {
        if (!operations.TryGetValue(path, out var operation))
        {
            // strangers who search the internet for web sites request other paths. If those were logged, the operator
            // could miss important messages, because the number of lines per minute is limited
            bool isFromGame = path.StartsWith(ApiHelper.Prefix, StringComparison.Ordinal);
            if (isFromGame)
                log($"There is no operation {path}");
            return Serialize(CreateError("UNKNOWN", "This server doesn't understand the request."));
        }
        while (true)
        {
            var answer = await RunInTurn(client, () => Serialize(Run(path, operation, call)));
            if (call.PendingWork is not { } work)
                return answer;
            // the operation has been interrupted: wait for the work, then run the rest of it
            call.PendingWork = null;
            operation = await RunPendingWork(work);
        }
    }

    /// <summary>Runs a function with <see cref="World.Gate"/> held, when it is this client's turn.</summary>
    Task<T> RunInTurn<T>(LockClient client, Func<T> work) => fairLock.Run(client, () =>
        {
            lock (world.Gate)
                return work();
        });

    static async Task<Func<Call, ApiResponse>> RunPendingWork(Func<Task<Func<Call, ApiResponse>>> work)
    {
        try
        {
            return await work();
        }
        catch (Exception fault)
        {
            // rethrow the error as part of the operation, so that it is handled like any other
            var error = ExceptionDispatchInfo.Capture(fault);
            return _ =>
            {
                error.Throw();
                return null!;
            };
        }
    }

    /// <summary>Executes an operation. If it fails, undoes its changes and returns an error message.</summary>
    ApiResponse Run(string path, Func<Call, ApiResponse> operation, Call call)
    {
        if (call.Query.ReadNumber("app_version") is > 0 and < ApiIdentity.MinAppVersion)
            return CreateError(ResponseStatus.UpdateRequired, "This server needs a newer version of Vantrel.");
        if (world.ManagerAccess.ClosedReason is { } reason)
            return CreateError(ResponseStatus.UnderMaintenance, reason);
        try
        {
            return Execute(operation, call);
        }
        catch (Refusal refusal)
        {
            world.Rollback();
            return CreateError(refusal.Status, refusal.Message);
        }
        catch (StorageException fault)
        {
            log($"{path} can't be stored: {fault.Message}");
            world.Rollback();
            return CreateError("NOT_STORED", fault.Message);
        }
        catch (Exception fault)
        {
            log($"{path} failed: {fault}");
            world.Rollback();
            return CreateError(
                "SERVER_FAULT",
                "Something went wrong on the server. Nothing has changed. Please try again!"
            );
        }
    }

    ApiResponse Execute(Func<Call, ApiResponse> operation, Call call)
    {
        string token = call.Query["auth_token"];
        world.RunDueTasks(isRequested: true);
        call.Manager = Session.Find(world.Managers, token);
        if (call.Manager is { } sender)
        {
            if (sender.ExpelledFor != "")
                return CreateError(ResponseStatus.Banned, sender.ExpelledFor);
            world.ManagerUpdates.UpdatePresence(sender);
            // the game has its session token, so it won't repeat the request that founded the club
            RemoveFoundersMark(sender);
        }

        string key = call.Query[ApiHelper.IdempotencyKey];
        if (recentAnswers.Find(key) is { } earlierAnswer)
            return earlierAnswer;

        var answer = operation(call);
        answer.Status ??= ResponseStatus.Success;
        // not always the sender: the operation may have signed a manager in or out
        var manager = call.Manager;
        if (manager != null)
        {
            world.Checklist.RewardDoneSteps(manager);
            answer.CurrentUserData = ManagerSummaries.Create(manager, world);
        }
        var changedManagerIds = world.Commit(requestToken: token);
        answer.HasChangedOwnData = manager != null && changedManagerIds.Contains(manager.Id);
        bool isComplete = call.PendingWork == null;
        if (isComplete && answer.HasChangedOwnData)
            recentAnswers.Add(key, answer);
        return answer;
    }

    void RemoveFoundersMark(Manager manager)
    {
        if (manager.FoundersMark == "")
            return;
        world.Managers.Edit(manager).FoundersMark = "";
        // the mark must stay removed even if the operation fails
        world.Commit();
    }

    static ReadOnlyMemory<byte> Serialize(ApiResponse answer)
    {
        var text = new ArrayBufferWriter<byte>();
        answer.EncodeToJson(text, brief: true);
        return text.WrittenMemory;
    }

    static ApiResponse CreateError(string status, string message) => new() { Status = status, Message = message };
}
