"""Records what the app says: all that has no recording yet, or one that was made from something else.

  speak              brings the recordings up to date
  speak FOLDER       takes a person's recordings from there, which bear the names of those that they replace
  speak --list       tells those names and their texts, sounds and words first, which need a person most
"""

import os
import pathlib
import sys
from concurrent.futures import ThreadPoolExecutor, as_completed

from reader import PROJECT, TABLES, lines, pronunciations, readings
from recordings import BY_A_PERSON, RECORDINGS, recorded, save, sum_of
from takes import take, to_record
from voice import Voice

TOOL = pathlib.Path(__file__).resolve().parent


def due(said, origins):
    """What has no recording, or one that was made from something else, with what to make it from."""
    voice = sum_of(TOOL / 'voice.py', TOOL / 'requirements.txt')
    wanted = {name: [said[name], reading, voice] for name, reading in readings(said).items()}
    return {name: origin for name, origin in wanted.items()
            if origins.get(name) not in (origin, [said[name], BY_A_PERSON])}


def speak():
    said, origins = lines(), recorded()
    new = due(said, origins)
    for name in origins.keys() - said.keys(): (RECORDINGS / f'{name}.ogg').unlink()
    if new: record(new)
    else: print('Everything is recorded')
    # By this the project's tests know that all recordings are said as the reader and its tables tell.
    reader = TOOL / 'reader.py', TOOL / 'pronouncer.py', TABLES / 'phonemes.json', TABLES / 'sounds.json'
    (TABLES / 'sum.txt').write_text(sum_of(*reader, more=pronunciations()))


def record(new):
    voice = Voice(PROJECT / 'build/voice/package/voices/bf_emma.bin')
    pool = ThreadPoolExecutor(len(os.sched_getaffinity(0)))
    say = lambda name: save(name, voice.say(new[name][1]), *new[name])
    try:
        for count, done in enumerate(as_completed([pool.submit(say, name) for name in new]), 1):
            done.result()
            print(f'\rRecorded {count} of {len(new)}', end='', flush=True)
        print()
    finally:
        pool.shutdown(cancel_futures=True)


if __name__ == '__main__':
    try:
        match sys.argv[1:]:
            case []: speak()
            case ['--list']:
                for line in to_record(): print(*line, sep='\t')
            case [folder] if os.path.isdir(folder): take(folder)
            case [name] if name != '--help': sys.exit(f'There is no folder "{name}"')
            case _: print(__doc__)
    except KeyboardInterrupt:
        sys.exit('\nStopped. Run this again to go on.')
