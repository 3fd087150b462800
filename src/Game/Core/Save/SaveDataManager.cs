namespace Game;

/// <summary>The system's record and three save slots, in memory for the whole run and stored one at a time.</summary>
public sealed class SaveDataManager : SingletonMonoBehaviour<SaveDataManager>
{
    public const int SaveSlotCount = 3;

    /// <summary>16 characters each. Records that were stored with others can't be read.</summary>
    public string _Key = "a thread of iron", _IV = "six lamps, lit..";

    const string SystemDataKey = "SystemDataKey", SystemDataChecksumKey = "SystemDataChecksumKey";
    const string UserDataKey = "UserDataKey", UserDataChecksumKey = "UserDataChecksumKey";

    public UserData[] UserDataList { get; } = [.. Enumerable.Range(0, SaveSlotCount).Select(_ => new UserData())];
    public SystemData SystemData { get; } = new();

    /// <summary>The slot in play, -1 for none.</summary>
    public int CurrentSaveSlot { get; set; } = -1;

    /// <summary>Every record was loaded without a failure.</summary>
    public bool IsDataReady { get; private set; }

    public SystemData GetSystemData() => SystemData;
    public UserData GetUserData(int slot) => UserDataList[slot];
    public UserData? GetCurrentUserData() => CurrentSaveSlot < 0 ? null : UserDataList[CurrentSaveSlot];
    public void SetCurrentSaveSlot(int slot) => CurrentSaveSlot = slot;

    /// <summary>The slot that was saved last.</summary>
    public UserData GetLastUserData() => UserDataList.MaxBy(static slot => slot.SaveDataTime)!;

    protected override void Start() => LoadAllSaveData();

    /// <summary>Loads what is not loaded yet. The answer is whether a record failed.</summary>
    public bool LoadAllSaveData()
    {
        if (IsDataReady) return false;
        IsDataReady = Load(SystemData, SystemDataKey, SystemDataChecksumKey);
        for (var slot = 0; slot < SaveSlotCount; slot++)
            IsDataReady &= Load(UserDataList[slot], UserDataKey + slot, UserDataChecksumKey + slot);
        return !IsDataReady;
    }

    /// <summary>The game does not wait for the disk here. A save that fails is made good by the next one.</summary>
    public bool SaveSystemData()
    {
        if (!Keep(SystemData, SystemDataKey, SystemDataChecksumKey)) return false;
        Store.Current.Save();
        return true;
    }

    /// <summary>Whether the slot in play is on the disk now.</summary>
    public bool SaveCurrentUserData()
    {
        if (GetCurrentUserData() is not { } slot) return false;
        slot.SaveDataTime = Device.UtcNow.ToFileTimeUtc();
        return Keep(slot, UserDataKey + CurrentSaveSlot, UserDataChecksumKey + CurrentSaveSlot) && Store.Current.SaveAndWait();
    }

    public void DeleteSaveData(int dataNo)
    {
        if (dataNo == GetLastUserData().SaveSlotNo) SystemData.LastDataDeleted = true;
        SaveSystemData();
        Store.Current.Delete(UserDataKey + dataNo);
        Store.Current.Delete(UserDataChecksumKey + dataNo);
        Store.Current.SaveAndWait();
        UserDataList[dataNo] = new UserData();
        Log.Info($"データ{dataNo + 1}を削除しました");
    }

    /// <summary>False for a record that is there and can't be read; it keeps its values, and the stored text is put aside.</summary>
    bool Load(SaveData data, string keyData, string keyChecksum)
    {
        var text = Store.Current.Get(keyData);
        var checksum = Store.Current.Get(keyChecksum);
        if (text == null || checksum == null)
        {
            Log.Info("ロードできるデータがありません");
            return true;
        }
        if (checksum != SaveImage.Checksum(text))
        {
            Log.Warning("チェックサムが一致しません、データが破損している可能性があります");
            PutAside(keyData, text);
            return false;
        }
        try
        {
            data.OnDeserialize(new SaveImage(_Key, _IV).Read(text, data.GetType()));
            return true;
        }
        catch (Exception error)
        {
            Log.Error(error);
            PutAside(keyData, text);
            return false;
        }
    }

    /// <summary>The next save overwrites the record, but what could not be read may still be worth something.</summary>
    static void PutAside(string key, string text)
    {
        Store.Current.Set($"{key}.Damaged.{SaveImage.Checksum(text)}", text);
    }

    bool Keep(SaveData data, string keyData, string keyChecksum)
    {
        try
        {
            var text = new SaveImage(_Key, _IV).Write(data);
            Store.Current.Set(keyData, text);
            Store.Current.Set(keyChecksum, SaveImage.Checksum(text));
            return true;
        }
        catch (Exception error)
        {
            Log.Error(error);
            return false;
        }
    }
}
