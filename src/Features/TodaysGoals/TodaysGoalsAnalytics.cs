namespace Twinsight.TodaysGoals;

/// <summary>Sends the analytics events of the goals and their content.</summary>
/// <param name="isSilent">Whether the goals are counted without being shown. Sent with every event.</param>
public sealed class TodaysGoalsAnalytics(Func<bool> isSilent)
{
    /// <param name="segment">The number of the player's segment, from 1.</param>
    public void SendBannerShow(int segment) => Send(Create("tdg_banner_show").AddParam("segment", segment));

    public void SendTaskGet(string taskId, int value, bool isAlt, int segment) => Send(CreateTask("tdg_task_get", taskId, value, isAlt, segment));

    /// <param name="time1s">The seconds since the goals were shown or the level was started.</param>
    public void SendTaskDone(string taskId, int value, bool isAlt, int segment, int time1s) =>
        Send(CreateTask("tdg_task_done", taskId, value, isAlt, segment).AddParam("time_1s", time1s));

    /// <inheritdoc cref="SendTaskDone"/>
    public void SendTaskDoneAll(int segment, int time1s) => Send(Create("tdg_task_done_all").AddParam("segment", segment).AddParam("time_1s", time1s));

    /// <param name="allottedTime">The seconds until the goals end.</param>
    public void SendSecretLevelStart(string levelId, string difficulty, int allottedTime, int segment) =>
        Send(CreateLevel("tdg_secret_level_start", levelId, difficulty, allottedTime).AddParam("segment", segment));

    /// <inheritdoc cref="SendSecretLevelStart"/>
    public void SendSecretLevelFinish(string levelId, string difficulty, int allottedTime, int time1s, int segment) =>
        Send(CreateLevel("tdg_secret_level_finish", levelId, difficulty, allottedTime).AddParam("time_1s", time1s).AddParam("segment", segment));

    /// <param name="oldSegment">The previous segment; empty for a player who had none.</param>
    public void SendSegmentGet(string newSegment, string oldSegment, int recalculationCount) =>
        Send(Create("tdg_segment_get").AddParam("new_seg", newSegment).AddParam("old_seg", oldSegment).AddParam("recalc_count", recalculationCount));

    /// <param name="error">The error; empty after a success.</param>
    public void SendRequestFinished(string id, TodaysGoalsContentType content, bool success, string error) =>
        SendFinished("tdg_request_finish", id, content, success, error);

    /// <inheritdoc cref="SendRequestFinished"/>
    public void SendDownloadPackFinished(string id, TodaysGoalsContentType content, bool success, string error) =>
        SendFinished("tdg_download_pack_finish", id, content, success, error);

    public void SendNoContent(TodaysGoalsPopupData.PopupReason reason) => Send(Create("tdg_no_content").AddParam("reason", reason));

    public void SendContentError(string id, TodaysGoalsContentType content) =>
        Send(Create("tdg_content_error").AddParam("id", id).AddParam("content", content));

    public void SendSync() => Send(Create("tdg_sync"));

    private static QuorvaneAnalytics Create(string name) => QuorvaneAnalytics.Create(name);

    private static QuorvaneAnalytics CreateTask(string name, string taskId, int value, bool isAlt, int segment) =>
        Create(name).AddParam("task_id", taskId).AddParam("value", value).AddParam("is_alt", isAlt).AddParam("segment", segment);

    private static QuorvaneAnalytics CreateLevel(string name, string levelId, string difficulty, int allottedTime) =>
        Create(name).AddParam("level_id", levelId).AddParam("difficulty", difficulty).AddParam("allotted_time", allottedTime);

    private void SendFinished(string name, string id, TodaysGoalsContentType content, bool success, string error) =>
        Send(Create(name).AddParam("id", id).AddParam("content", content).AddParam("success", success ? 1 : 0).AddParam("error", error));

    private void Send(QuorvaneAnalytics report) => report.AddParam("is_silent", isSilent() ? 1 : 0).Send();
}

/// <summary>The type of content that an event is about. The names are sent to analytics.</summary>
public enum TodaysGoalsContentType { balance, levels }
