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
sealed class HttpRequestHandler(World world, IEnumerable<Endpoints> areas, Action<string> log)
    : IHttpApplication<HttpContext>
{
    /// <summary>Responses up to this size aren't compressed, because they wouldn't arrive any sooner.</summary>
    const int MaxUncompressedBytes = 4096;

    readonly Dictionary<string, Func<Call, ApiResponse>> operations = areas
        .SelectMany(endpoints => endpoints.Operations)
        .ToDictionary();

    readonly FairLock fairLock = new(TimeProvider.System);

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
            var request = context.Request;
            var client = ClientOf(context);
            if (request.Path == GameConnections.Path)
            {
                await world.Connections.Serve(context, act => fairLock.Run(client, () =>
                    {
                        lock (world.Gate)
                            act();
                        return true;
                    }));
                return;
            }
            var form = request.HasFormContentType ? await request.ReadFormAsync(limits) : FormCollection.Empty;
            var call = new Call(
                new(request.Query),
                new(form),
                [.. form.Files.Select(Upload.Of)],
                context.Connection.RemoteIpAddress
            );
            var answer = await Answer(request.Path.ToUriComponent(), call, client);
            if (answer.Length > MaxUncompressedBytes && IsRemote(context) && AcceptsBrotli(request))
                answer = Compress(answer, context.Response);
            context.Response.ContentType = "application/json; charset=utf-8";
            context.Response.ContentLength = answer.Length;
            await context.Response.Body.WriteAsync(answer, context.RequestAborted);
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
        if (items.TryGetValue(typeof(LockClient), out object? known))
            return (LockClient)known!;
        var client = new LockClient();
        items[typeof(LockClient)] = client;
        return client;
    }

    async Task<ReadOnlyMemory<byte>> Answer(string path, Call call, LockClient client)
    {
        if (!operations.TryGetValue(path, out var operation))
        {
            log($"There is no operation {path}");
            return Serialize(CreateError("UNKNOWN", "This server doesn't understand the request."));
        }
        while (true)
        {
            var answer = await fairLock.Run(client, () =>
            {
                lock (world.Gate)
                    return Serialize(Run(path, operation, call));
            });
            if (call.PendingWork is not { } work)
                return answer;
            call.PendingWork = null;
            operation = await RunPendingWork(work);
        }
    }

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

    ApiResponse Run(string path, Func<Call, ApiResponse> operation, Call call)
    {
        if (call.Query.Number("app_version") is > 0 and < ApiIdentity.MinAppVersion)
            return CreateError(ResponseStatus.UpdateRequired, "This server needs a newer version of Vantrel.");
        if (world.ManagerAccess.ClosedReason is { } reason)
            return CreateError(ResponseStatus.UnderMaintenance, reason);
        try
        {
            world.RunDueTasks(isRequested: true);
            call.Manager = Session.Find(world.Managers, call.Query["auth_token"]);
            if (call.Manager is { ExpelledFor: not "" and var why })
                return CreateError(ResponseStatus.Banned, why);
            if (call.Manager != null)
                world.ManagerUpdates.UpdatePresence(call.Manager);
            if (call.Manager is { FoundersMark: not "" } founder)
            {
                world.Managers.Edit(founder).FoundersMark = "";
                world.Commit();
            }
            var answer = operation(call);
            answer.Status ??= ResponseStatus.Success;
            if (call.Manager != null)
            {
                world.Checklist.Pay(call.Manager);
                answer.CurrentUserData = ManagerSummaries.Create(call.Manager, world);
            }
            var changed = world.Commit(requestToken: call.Query["auth_token"]);
            answer.HasChangedOwnData = call.Manager != null && changed.Contains(call.Manager.Id);
            return answer;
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

    static ReadOnlyMemory<byte> Serialize(ApiResponse answer)
    {
        var text = new ArrayBufferWriter<byte>();
        answer.EncodeToJson(text, brief: true);
        return text.WrittenMemory;
    }

    static ApiResponse CreateError(string status, string message) => new() { Status = status, Message = message };
}
